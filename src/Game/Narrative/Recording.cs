namespace Velorn.Game.Narrative;

/// <summary>A recording to collect.</summary>
public sealed class Recording : Component
{
    public void Pickup() { }
}
