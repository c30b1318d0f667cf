namespace Velorn.Game.Devices;

/// <summary>Grows from nothing to its size when it is enabled.</summary>
public sealed class AppearSmoothly : Component
{
    private Vector3 targetScale;

    protected override void OnCreate() => targetScale = Object.LocalScale;

    protected override void OnEnable()
    {
        Object.LocalScale = new Vector3(0.01f);
        Object.TweenScale(targetScale, 0.2f);
    }
}
