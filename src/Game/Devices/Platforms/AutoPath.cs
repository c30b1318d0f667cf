namespace Velorn.Game.Devices;

/// <summary>A floor that grows in front of the player.</summary>
public sealed class AutoPath : Component
{
    public void CreateNewGround(string side) { }
}
