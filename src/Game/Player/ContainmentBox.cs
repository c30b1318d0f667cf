namespace Velorn.Game.Player;

/// <summary>The area in which the player may be.</summary>
public sealed class ContainmentBox : Component
{
    /// <summary>Seconds outside before something happens.</summary>
    public float delay = 5;

    /// <summary>Staying outside kills; otherwise it brings the player back.</summary>
    public bool killPlayer;
}
