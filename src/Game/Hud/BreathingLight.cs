namespace Velorn.Game.Hud;

/// <summary>A faint light on a dark screen, which swells and fades like a breath: the game still runs.</summary>
public sealed class BreathingLight : Component
{
    private const float Breath = 4.2f, Brightest = 0.5f;

    private float age;

    public static void Add(SceneObject darkness)
    {
        if (darkness.FindChild("Light") != null)
            return;
        darkness.World.Build(() => darkness.AddSprite("Light", "Lodestar", new Vector2(190), Theme.Amber.WithAlpha(0)).Object.Add<BreathingLight>());
    }

    protected override void OnFrame()
    {
        age += Time.RealDelta;
        var breath = 0.5f - 0.5f * MathF.Cos(MathF.Tau * age / Breath);
        Object.LocalScale = new Vector3(0.8f + 0.2f * breath);
        if (Get<Sprite>() is { } light)
            light.Alpha = Brightest * breath;
    }
}
