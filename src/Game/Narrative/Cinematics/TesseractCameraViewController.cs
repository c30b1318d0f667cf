namespace Velorn.Game.Narrative;

/// <summary>
/// Copies another object's rotation. If it has a window, the camera also copies the field of view of the player's camera, so that
/// its picture fits the window.
/// </summary>
public sealed class TesseractCameraViewController : Component
{
    private Camera? own;

    public SceneObject? toFollow;

    /// <summary>Without a window, the camera always renders.</summary>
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
