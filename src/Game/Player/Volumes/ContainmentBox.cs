namespace Velorn.Game.Player;

/// <summary>
/// An area in which the player may be. Leaving all of them starts a countdown that ends in death or back at
/// <see cref="m_resetTransform"/> of the last one; entering any of them stops it.
/// </summary>
public sealed class ContainmentBox : Component
{
    /// <summary>Seconds outside before something happens.</summary>
    public float delay = 5;

    public SceneObject? m_resetTransform;

    /// <summary>Staying outside kills; otherwise it brings the player back.</summary>
    public bool killPlayer;

    /// <summary>Called after the player was brought back.</summary>
    public EventList onTeleport = new();

    public bool considerPlayer = true;

    internal bool Holds(Vector3 place) => Get<Collider>() is { } area && area.ClosestPoint(place) == place;

    protected override void OnDisable() => TellPlayer();

    protected override void OnDestroy() => TellPlayer();

    private void TellPlayer()
    {
        if (considerPlayer)
            Controls.Instance?.OnContainmentDisabled(this);
    }
}
