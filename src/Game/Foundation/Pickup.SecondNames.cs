namespace Velorn.Game.Foundation;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public abstract partial class Pickup
{
    public bool GetCurrentState() => currentState;
}
