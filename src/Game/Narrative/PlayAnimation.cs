namespace Velorn.Game.Narrative;

/// <summary>Plays an animation when activated.</summary>
public sealed class PlayAnimation : Component
{
    public float delay;

    public void Activate() { }
}
