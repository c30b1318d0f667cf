namespace Velorn.Game.Devices;

/// <summary>A cube that turns something.</summary>
public sealed class RotatingCubeController : Component
{
    public SceneObject? toRotate;
}
