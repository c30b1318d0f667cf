namespace Velorn.Scenes.Level4;

/// <summary>
/// Whoever turns the light with the mirror in his hands has the window behind him. The nearer the light comes to it, the brighter
/// it shines back, on the walls before him.
/// </summary>
internal sealed class Glimmer : Component
{
    /// <summary>Degrees between the light's way and the window from which on it answers.</summary>
    private const float Near = 55;

    private const float Brightest = 13;

    private LightLaserController lamp = null!;
    private BlocScript mirror = null!;
    private Light answer = null!;
    private Vector3 window;

    /// <param name="window">Its middle.</param>
    /// <param name="wall">The middle of what it shines on.</param>
    public static void Build(SceneObject room, LightLaserController lamp, BlocScript mirror, Vector3 window, Vector3 wall)
    {
        // From above his head, so that he does not stand in it.
        var light = room.Beam(window + new Vector3(0, 1.1f, 2.8f), wall, Palette.Hex("FFC27A"), 0, 11, 75, 0.8f);
        light.IsFixed = false;
        room.Add<Glimmer>(made => (made.lamp, made.mirror, made.answer, made.window) = (lamp, mirror, light, room.ToWorld(window)));
    }

    protected override void OnFrame()
    {
        var share = 0f;
        if (mirror.activated && lamp is { impact: { Active: true } spot } && lamp.IsTurnedBy(mirror.Get<LightMirrorController>()!))
        {
            var from = mirror.Object.Position;
            share = 1 - MathF.Min(1, Angles.Between((spot.Position - from) with { Y = 0 }, (window - from) with { Y = 0 }) / Near);
        }
        // Softly, as the light sweeps along the wall.
        answer.Intensity = float.Lerp(answer.Intensity, Brightest * share * share, MathF.Min(1, 8 * Time.Delta));
    }
}
