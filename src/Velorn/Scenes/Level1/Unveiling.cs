namespace Velorn.Scenes.Level1;

/// <summary>
/// Extends a bridge once the player looks its way, so that nobody misses it while he looks at something else. Whoever has
/// fallen from it since doesn't wait again, nor does anybody who stands right before it.
/// </summary>
internal sealed class Unveiling : Component
{
    /// <summary>The cosine of the angle up to which the bridge is well in view.</summary>
    private const float InView = 0.8f;

    /// <summary>Who is so close to its folded plates wants to go on.</summary>
    private const float Close = 2.2f;

    public BridgeController bridge = null!;

    /// <summary>A place on the bridge.</summary>
    public Vector3 middle;

    /// <summary>Seconds before it extends at the earliest.</summary>
    public float delay;

    protected override void OnFrame()
    {
        var seen = Profile.Current.Visit.Get<Seen>();
        delay -= Time.Delta;
        if (PlayerView.Instance is not { } view)
            return;
        var isClose = Vector3.Distance(view.Head.Position with { Y = 0 }, bridge.Object.Position with { Y = 0 }) < Close;
        if (delay > 0 && !seen.HasExtended && !isClose)
            return;
        // From close by, it is enough not to turn one's back on it.
        if (!view.LooksTowards(middle, isClose ? 0 : InView))
            return;
        bridge.Deploy();
        (seen.HasExtended, Enabled) = (true, false);
    }

    private sealed class Seen
    {
        public bool HasExtended { get; set; }
    }
}
