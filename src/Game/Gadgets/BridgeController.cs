namespace Velorn.Game.Gadgets;

/// <summary>A bridge that extends and draws back.</summary>
public sealed class BridgeController : KineEventTarget
{
    public bool activated;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (on)
            Object.SetActive(true);
        Activate();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        volume?.SetActive(false);
        return base.DriveByRecord(volume, isDelayed);
    }
}
