namespace Velorn.Game.Devices;

/// <summary>A door.</summary>
public sealed class PorteScript : KineEventTarget, IRemembersStart
{
    public bool open;

    public void Open() => open = true;

    public void Close() => open = false;

    public override void Activate()
    {
        if (open)
            Deactivate();
        else
            Open();
        ReportToKine();
    }

    public override void Deactivate() => Close();

    /// <summary>Starting a door costs a frame of its own.</summary>
    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Activate();
        return true;
    }

    public override void OnVolumeEntered() => Open();

    public override void OnVolumeLeft()
    {
        if (open)
            Deactivate();
    }

    public void FirstInitAfterLevelLoad() { }
}
