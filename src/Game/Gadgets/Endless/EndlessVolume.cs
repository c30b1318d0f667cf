namespace Velorn.Game.Gadgets;

/// <summary>Reports when the player enters or leaves a room of the endless corridor.</summary>
public sealed class EndlessVolume : Component
{
    public EndlessManager? manager;
    public EndlessPart? part;
    public bool isExit;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player" || manager == null || part == null)
            return;
        if (isExit)
            manager.OnRoomPassed(part);
        else
            manager.OnRoomEntered(part);
    }
}
