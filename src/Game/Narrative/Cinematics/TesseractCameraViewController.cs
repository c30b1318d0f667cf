namespace Velorn.Game.Narrative;

/// <summary>Looks wherever another thing looks.</summary>
public sealed class TesseractCameraViewController : Component
{
    public SceneObject? toFollow;

    protected override void OnLateFrame()
    {
        if (toFollow.Exists())
            Object.Rotation = toFollow.Rotation;
    }
}
