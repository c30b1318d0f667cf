namespace Velorn.Game.Devices;

/// <summary>Marks a cube, and names what is to turn with it. It turns nothing itself.</summary>
public sealed class RotatingCubeController : Component
{
    public SceneObject? toRotate;
}
