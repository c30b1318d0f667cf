namespace Velorn.Game.Narrative;

/// <summary>The cinematic that closes the loop.</summary>
public sealed class FinalLoopEndingKineController : Component
{
    public void Activate() { }
}
