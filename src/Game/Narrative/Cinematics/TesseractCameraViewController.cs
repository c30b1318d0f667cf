namespace Velorn.Game.Narrative;

/// <summary>
/// Looks wherever another thing looks. A camera before a window takes over the view of the player's camera too, so that
/// what it draws fits into the window.
/// </summary>
public sealed class TesseractCameraViewController : Component
{
    private Camera? own;

    public SceneObject? toFollow;

    /// <summary>The window; without one the camera always draws.</summary>
    public MeshRenderer? window;

    protected override void OnStart() => own = Object.Get<Camera>();

    protected override void OnLateFrame()
    {
        if (!toFollow.Exists())
            return;
        Object.Rotation = toFollow.Rotation;
        if (own == null)
            return;
        if (window != null)
            own.Enabled = window.Exists() && window.IsVisible;
        if (toFollow.Get<Camera>() is { } view)
            (own.FieldOfView, own.Aspect) = (view.FieldOfView, view.Aspect);
    }
}
