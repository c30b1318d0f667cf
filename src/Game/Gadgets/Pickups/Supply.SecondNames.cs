namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public abstract partial class Supply
{
    public float GetRemainingRespawnTime() => timerBeforeRespawn;
}
