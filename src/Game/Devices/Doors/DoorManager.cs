namespace Velorn.Game.Devices;

/// <summary>Opens two panels when anything enters, including cubes.</summary>
public sealed class DoorManager : Component
{
    public Door? door1;
    public Door? door2;

    protected override void OnTriggerEnter(Collider other) => Open();

    /// <summary>They close after a while, but not for a player who still stands there.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (other.Object.Tag == "Player")
            Open();
    }

    private void Open()
    {
        if (door1.Exists())
            door1.OpenDoor();
        if (door2.Exists())
            door2.OpenDoor();
    }
}
