namespace Velorn.Game.Gadgets;

/// <summary>Boots to pick up in the Christmas level.</summary>
public sealed class Wellies : Component
{
    public void Pickup() { }
}
