namespace Velorn.Game.Narrative;

/// <summary>A lamp that can be switched.</summary>
public sealed class RealtimeCeilingLight : KineEventTarget
{
    public bool activated;

    public void SwitchOn() => activated = true;

    public void SwitchOff() => activated = false;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        return false;
    }

    public override void OnVolumeEntered() => SwitchOn();

    public override void OnVolumeLeft() => SwitchOff();
}
