namespace Velorn.Game.Narrative;

/// <summary>A monitor in the world.</summary>
public sealed class ScreenController : KineEventTarget
{
    public enum ColorType { CYAN, RED, GREEN }

    public override void Activate() { }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Activate();
        return false;
    }
}
