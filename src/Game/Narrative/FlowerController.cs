namespace Velorn.Game.Narrative;

/// <summary>The flower whose switch opens the curtains.</summary>
public sealed class FlowerController : Component
{
    public void Spawn() { }
}
