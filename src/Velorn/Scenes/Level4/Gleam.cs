namespace Velorn.Scenes.Level4;

/// <summary>
/// Shows that the light jumps from the mirror that the player has brought: there it flares up. Once he has put it down in its place, or the
/// window begins to wake, the whole beam does, with a sound.
/// </summary>
internal sealed class Gleam : Component
{
    /// <summary>Seconds for which the first beam stays broad, and how much broader it begins.</summary>
    private const float Wonder = 2.4f, Broader = 5;

    private static readonly AudioClip chime = AudioClip.Load("Sounds/Devices/FairBell.ogg");

    private LightLaserController lamp = null!;
    private BlocScript mirror = null!;
    private InterrupteurController window = null!;
    private SceneObject flare = null!;
    private AudioSource voice = null!;
    private float width, left = Wonder;

    public static void Build(SceneObject room, LightLaserController lamp, BlocScript mirror, InterrupteurController window)
    {
        var flare = mirror.Object.Group("Gleam");
        flare.Shine(default, LightBeams.Gleam, 2.6f, 4.5f, 0.2f).IsFixed = false;
        flare.Add<LensFlare>(made => (made.Colour, made.Brightness) = (LightBeams.Gleam, 0.5f));
        flare.SetActive(false);
        room.Add<Gleam>(made =>
        {
            (made.lamp, made.mirror, made.window, made.flare) = (lamp, mirror, window, flare);
            made.voice = mirror.Object.Group("Chime").Add<AudioSource>(source => (source.Is3D, source.MaxDistance, source.Volume) = (true, 14, 0.5f));
        });
    }

    protected override void OnFrame()
    {
        var isLit = (mirror.activated || mirror.IsInPlace) && lamp.IsTurnedBy(mirror.Get<LightMirrorController>()!);
        flare.SetActive(isLit);
        var beam = lamp.Get<LineRenderer>()!;
        if (!isLit || left <= 0 || left == Wonder && !mirror.IsInPlace && lamp.Waking(window) == 0)
            return;
        if (left == Wonder)
        {
            width = beam.StartWidth;
            voice.PlayOnce(chime);
        }
        left = MathF.Max(0, left - Time.Delta);
        beam.StartWidth = beam.EndWidth = width * (1 + (Broader - 1) * left / Wonder);
    }
}
