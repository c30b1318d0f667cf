namespace Velorn.Game.Gadgets;

/// <summary>The repair mini-game of a bridge.</summary>
public sealed class BridgeMinigameController : Component
{
    public void Activate()
    {
        Controls.Instance?.StopJetPack();
        Controls.Instance?.SetInMinigame(true);
    }
}
