namespace Velorn.Game.Hud;

/// <summary>A faint light on a dark screen, which swells and fades like a breath: the game still runs.</summary>
public sealed class BreathingLight : Component
{
    private const float Breath = 4.2f, Brightest = 0.5f;

    private float age;

    /// <summary>When it was last told to go on while everything else stood still, in milliseconds.</summary>
    private long? lastTold;

    public static void Add(SceneObject darkness)
    {
        if (darkness.FindChild("Light") != null)
            return;
        darkness.World.Build(() => darkness.AddSprite("Light", "Lodestar", new Vector2(190), Theme.Amber.WithAlpha(0)).Object.Add<BreathingLight>());
    }

    protected override void OnEnable() => World.Stage.LightAwaited ??= GoOn;

    protected override void OnDisable()
    {
        if (World.Stage.LightAwaited == GoOn)
            World.Stage.LightAwaited = null;
        if (lastTold != null)
            InGameUIManager.Instance.fullFadesVisible = true;
    }

    protected override void OnFrame() => Breathe(Time.RealDelta);

    /// <summary>The next scene is getting its light, and the game's clock stands still.</summary>
    private void GoOn(float part)
    {
        var now = Environment.TickCount64;
        Breathe((now - (lastTold ?? now)) / 1000f);
        lastTold = now;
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
