namespace Velorn.Game.Devices;

/// <summary>A cube that rotates something else.</summary>
public sealed class RotatingCubeController : Component
{
    public SceneObject? toRotate;
}
