namespace Velorn.Scenes.Level3;

/// <summary>
/// A road of light that sleeps until something wakes it. Shooting its ring puts it out for a moment. It never comes on over
/// somebody's head: while he is below it, it stays out.
/// </summary>
internal sealed class LightRoad : Component
{
    /// <summary>Seconds until it has come, and its ring can be shot again.</summary>
    private const float Comes = 1.4f;

    private static readonly AudioClip on = AudioClip.Load("Sounds/Devices/FieldOn.ogg"), off = AudioClip.Load("Sounds/Devices/FieldOff.ogg");

    private BridgeController bridge = null!;
    private AudioSource voice = null!;
    private InterrupteurController? ring;
    private TimerScript? clock;
    private Bounds? below;
    private bool isAwake;

    public static LightRoad Build(BridgeController bridge) => bridge.Object.Add<LightRoad>(road =>
        (road.bridge, road.voice) = (bridge, bridge.Object.Group("Voice").Add<AudioSource>(source => (source.Is3D, source.MinDistance, source.MaxDistance) = (true, 8, 50))));

    public void Wake() => isAwake = true;

    /// <param name="time">How long it stays out.</param>
    public void ListensTo(InterrupteurController ring, TimerScript time) => (this.ring, clock) = (ring, time.Limits(ring));

    /// <summary>The first shot at its ring lights it, and no clock runs: there is nothing yet to put out. The next ones do that.</summary>
    /// <param name="time">How long it stays out.</param>
    public void WakesWith(InterrupteurController ring, TimerScript time)
    {
        (this.ring, clock) = (ring, time);
        ring.usableOnce = true;
        ring.m_onActivate.Listen(() =>
        {
            if (isAwake)
                return;
            Wake();
            CallLater(nameof(TakeShots), Comes);
        });
    }

    public void TakeShots()
    {
        ring!.SetCanBeUsed(true);
        ring.SetOffMaterials();
        ring.InverseActiveState();
        ListensTo(ring, clock!);
    }

    /// <summary>From now on nobody can put it out.</summary>
    public void Stays()
    {
        CancelCalls(nameof(TakeShots));
        // The clock must not make the ring usable again.
        clock!.reactivate = null;
        ring!.IsNowUnusable();
    }

    /// <summary>In the room's axes.</summary>
    public void StaysOutOver(Vector3 from, Vector3 to) => below = new Bounds(from, to);

    protected override void OnFrame()
    {
        var isLit = isAwake && clock is not { activated: true } && !IsOverSomebody();
        if (isLit == bridge.deployed)
            return;
        if (isLit)
            bridge.Deploy();
        else
            bridge.Retract();
        voice.Play(isLit ? on : off);
    }

    private bool IsOverSomebody() => below is { } place && Controls.Instance is { } player && player.Exists()
        && place.Contains(Object.Parent!.ToLocal(player.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0)));
}
