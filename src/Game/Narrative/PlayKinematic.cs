namespace Velorn.Game.Narrative;

/// <summary>Plays a cinematic when activated.</summary>
public sealed class PlayKinematic : Component
{
    public void Activate() { }
}
