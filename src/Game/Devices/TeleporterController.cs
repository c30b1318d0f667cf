namespace Velorn.Game.Devices;

/// <summary>Takes the player to another place or scene.</summary>
public sealed class TeleporterController : KineEventTarget
{
    public bool activated;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public void EnterTeleporter() { }
}
