namespace Velorn.Game.Devices;

/// <summary>Flees from the player while it is watched from near. Disabling it ends the flight.</summary>
public sealed class AvoidPlayer : Component
{
    public bool m_avoidPlayer = true;

    public void SetGreenLight() { }

    public void OnPickup() { }

    public void OnDrop() { }
}
