namespace Velorn.Game.Gadgets;

/// <summary>A saw.</summary>
public sealed class ScieScript : Component
{
    public bool activated;

    /// <summary>Hurts the player, once a second at most.</summary>
    public void HitPlayerNow() { }

    public void Activate() => activated = !activated;

    public void FirstInitAfterLevelLoad() { }
}
