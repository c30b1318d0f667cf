namespace Velorn.Game.Hud;

/// <summary>
/// A faint light on a dark screen, which swells and fades like a breath: the game still runs. While the next scene is loaded, a thin
/// line below it tells how far.
/// </summary>
public sealed class BreathingLight : Component
{
    private const float Breath = 4.2f, Brightest = 0.5f;

    private const float Long = 260, Thin = 3;

    /// <summary>The whole line and what is done of it. It grows from its middle, like a gap through which light falls.</summary>
    private Sprite whole = null!, done = null!;

    private float age;

    /// <summary>When it was last told to go on while everything else stood still, in milliseconds.</summary>
    private long? lastTold;

    public static void Add(SceneObject darkness)
    {
        if (darkness.FindChild("Light") != null)
            return;
        darkness.World.Build(() =>
        {
            // Beside the light, because that changes its size.
            var whole = darkness.AddSprite("Way", "Square", default, Theme.Amber.WithAlpha(0.14f), new(0, -150));
            var done = darkness.AddSprite("Done", "Square", default, Theme.Amber.WithAlpha(0.6f), new(0, -150));
            return darkness.AddSprite("Light", "Lodestar", new Vector2(190), Theme.Amber.WithAlpha(0)).Object.Add<BreathingLight>(light => (light.whole, light.done) = (whole, done));
        });
    }

    protected override void OnEnable() => World.Stage.SceneAwaited ??= GoOn;

    protected override void OnDisable()
    {
        if (World.Stage.SceneAwaited == GoOn)
            World.Stage.SceneAwaited = null;
        if (lastTold != null)
            InGameUIManager.Instance.fullFadesVisible = true;
    }

    protected override void OnFrame() => Breathe(Time.RealDelta);

    /// <summary>The next scene is built and gets its light, and the game's clock stands still.</summary>
    private void GoOn(float part)
    {
        var now = Environment.TickCount64;
        Breathe((now - (lastTold ?? now)) / 1000f);
        lastTold = now;
        (whole.Size, done.Size) = (new(Long, Thin), new(Long * part, Thin));
        // The new scene's own fade lies above this darkness. It begins when the light has gone.
        InGameUIManager.Instance.fullFadesVisible = false;
    }

    private void Breathe(float seconds)
    {
        age += seconds;
        var breath = 0.5f - 0.5f * MathF.Cos(MathF.Tau * age / Breath);
        Object.LocalScale = new Vector3(0.8f + 0.2f * breath);
        if (Get<Sprite>() is { } light)
            light.Alpha = Brightest * breath;
    }
}
