namespace Velorn.Game.Devices;

/// <summary>Puts an object in its place when triggered.</summary>
public sealed class PlaceObjectOnEnter : Component
{
    public void Activate() { }
}
