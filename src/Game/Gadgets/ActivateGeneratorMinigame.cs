namespace Velorn.Game.Gadgets;

/// <summary>The repair mini-game of a generator.</summary>
public sealed class ActivateGeneratorMinigame : Component
{
    public void BreakJetpack() => Controls.Instance?.BreakJetPack();
}
