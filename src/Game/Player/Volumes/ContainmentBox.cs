namespace Velorn.Game.Player;

/// <summary>
/// An area that the player may not leave. Outside all such areas a countdown starts, which kills him or brings him back to
/// <see cref="m_resetTransform"/> of the last one. Entering any of them stops it.
/// </summary>
public sealed class ContainmentBox : Component
{
    /// <summary>Seconds until he is killed or brought back.</summary>
    public float delay = 5;

    public SceneObject? m_resetTransform;

    /// <summary>Staying outside kills him; otherwise he is brought back.</summary>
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
            Containment.Instance?.Stop(this);
    }
}
