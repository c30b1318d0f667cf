namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public abstract partial class TwoLooksController
{
    public bool GetState() => currentState;
}
