namespace Velorn.Game.Narrative;

/// <summary>Plays a dialog when activated.</summary>
public sealed class PlayDialog : Device
{
    public override void Activate() { }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Object.SetActive(true);
        Activate();
        return true;
    }
}
