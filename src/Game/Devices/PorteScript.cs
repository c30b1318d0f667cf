/*
 * Keeps the open flag of a door: Activate toggles it and then reports, while Open, Close and
 * Deactivate set it without reporting.
 */
namespace Velorn.Game.Devices;

/// <summary>A door.</summary>
public sealed class PorteScript : KineEventTarget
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

    public void Deactivate() => Close();

    public void FirstInitAfterLevelLoad() { }
}
