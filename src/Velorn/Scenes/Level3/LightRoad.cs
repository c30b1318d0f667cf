namespace Velorn.Scenes.Level3;

/// <summary>
/// A road of light that sleeps until something wakes it. Shooting its ring puts it out for a moment. It never comes on over
/// somebody's head: while he is below it, it stays out.
/// </summary>
internal sealed class LightRoad : Component
{
    private BridgeController bridge = null!;
    private InterrupteurController? ring;
    private TimerScript? clock;
    private Bounds? below;
    private bool isAwake;

    public static LightRoad Build(BridgeController bridge) => bridge.Object.Add<LightRoad>(road => road.bridge = bridge);

    public void Wake() => isAwake = true;

    /// <param name="time">How long it stays out.</param>
    public void ListensTo(InterrupteurController ring, TimerScript time) => (this.ring, clock) = (ring, time.Limits(ring));

    /// <summary>From now on nobody can put it out.</summary>
    public void Stays()
    {
        // The clock must not make the ring usable again.
        clock!.reactivate = null;
        ring!.IsNowUnusable();
    }

    /// <summary>In the room's axes.</summary>
    public void StaysOutOver(Vector3 from, Vector3 to) => below = new Bounds(from, to);

    protected override void OnFrame()
    {
        if (isAwake && clock is not { activated: true } && !IsOverSomebody())
            bridge.Deploy();
        else
            bridge.Retract();
    }

    private bool IsOverSomebody() => below is { } place && Controls.Instance is { } player && player.Exists()
        && place.Contains(Object.Parent!.ToLocal(player.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0)));
}
