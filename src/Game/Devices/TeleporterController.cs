namespace Velorn.Game.Devices;

/// <summary>Takes the player to another place or scene.</summary>
public sealed class TeleporterController : Component
{
    public void EnterTeleporter() { }
}
