namespace Velorn.Game.Gadgets;

/// <summary>A bridge that extends and draws back.</summary>
public sealed class BridgeController : Component
{
    public bool activated;

    public void Activate() => activated = !activated;
}
