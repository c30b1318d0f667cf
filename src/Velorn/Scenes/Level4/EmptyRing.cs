namespace Velorn.Scenes.Level4;

/// <summary>
/// The ring in the floor where a mirror is missing, with the footprints of whoever used to stand there. A mirror that is put down in it is
/// lifted into the light by a post, which sinks again when the mirror is taken.
/// </summary>
internal sealed class EmptyRing : Component
{
    /// <summary>Metres a second.</summary>
    private const float Rises = 4, Sinks = 2;

    /// <summary>Metres from the ring to the footprints.</summary>
    private const float Away = 1.4f;

    private static readonly AudioClip moves = AudioClip.Load("Sounds/Devices/MirrorTurn.ogg");

    private BlocScript mirror = null!;
    private SceneObject post = null!;
    private AudioSource voice = null!;
    private float high;
    private bool wasThere;

    /// <param name="yaw">Where the mirror looks.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, BlocScript mirror)
    {
        const float Thick = 0.04f;
        var ring = room.Group("Empty ring", at, yaw);
        ring.Detail("Ring", Forms.Ring(0.42f, 0.5f, 0.02f, 48), Palette.Brass, new(0, 0.006f, 0));
        ring.Shine(new(0, 0.9f, 0), Palette.CyanLight, 0.5f, 2.6f, 0.3f);
        Signs.Footprints(ring, new(0, 0.004f, -Away), 0, Palette.WornBrass);
        // Sunk, only the top of its head shows.
        var post = ring.Group("Post");
        LightBeams.Turntable(post, new(0, 0.008f, 0));
        post.Moving("Shaft", Shapes.Cylinder(0.1f, LightBeams.Height, 24), Palette.Casing, new(0, -LightBeams.Height / 2 - Thick, 0));
        post.CastNoShadows();
        var voice = ring.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 16));
        ring.Add<EmptyRing>(made => (made.mirror, made.post, made.voice) = (mirror, post, voice));
        mirror.emptyPlace = ring.Group("Place", new(0, LightBeams.Height, 0));
        Remembered.Build(ring, mirror, new(0, 0, -Away));
    }

    protected override void OnFrame()
    {
        if (wasThere != mirror.IsInPlace)
            voice.PlayOnce(moves);
        wasThere = mirror.IsInPlace;
        var foot = Object.ToLocal(mirror.Object.Position).Y - LightBeams.HandMirrorTall / 2;
        high = mirror.IsInPlace ? MathF.Min(foot, high + Rises * Time.Delta) : MathF.Max(0, high - Sinks * Time.Delta);
        post.LocalPosition = new(0, high, 0);
    }
}
