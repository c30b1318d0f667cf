namespace Velorn.Game.Narrative;

/// <summary>Plays a dialog when activated.</summary>
public sealed class PlayDialog : Component
{
    public void Activate() { }
}
