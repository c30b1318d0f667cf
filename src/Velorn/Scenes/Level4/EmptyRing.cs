namespace Velorn.Scenes.Level4;

/// <summary>
/// The ring in the floor where a mirror is missing, with the footprints of whoever used to stand there. A mirror that is put down in it is
/// lifted into the light by a post, which sinks again when the mirror is taken.
/// </summary>
internal sealed class EmptyRing : Component
{
    /// <summary>Metres a second.</summary>
    private const float Rises = 4, Sinks = 2;

    private static readonly AudioClip moves = AudioClip.Load("Sounds/Devices/MirrorTurn.ogg");

    private BlocScript mirror = null!;
    private SceneObject post = null!;
    private AudioSource voice = null!;
    private float high;
    private bool wasThere;

    /// <param name="yaw">Where the mirror looks.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, BlocScript mirror)
    {
        const float Long = LightBeams.HandMirrorWidth, Thick = 0.04f;
        var ring = room.Group("Empty ring", at, yaw);
        ring.Detail("Ring", Forms.Ring(0.42f, 0.5f, 0.02f, 48), Palette.Brass, new(0, 0.006f, 0));
        ring.Shine(new(0, 0.9f, 0), Palette.CyanLight, 0.5f, 2.6f, 0.3f);
        Signs.Footprints(room, at - new Vector3(0.99f, -0.004f, 0.99f), yaw, Palette.WornBrass);
        // Sunk, only the top of its head shows.
        var post = ring.Group("Post");
        post.Moving("Head", Shapes.BevelledBox(Long, Thick, 0.26f, 0.01f), Palette.WornBrass, new(0, 0.008f - Thick / 2, 0));
        post.Moving("Slot", Shapes.Box(Long - 0.08f, 0.004f, 0.05f), Palette.Dark, new(0, 0.009f, 0));
        post.Moving("Shaft", Shapes.Cylinder(0.1f, LightBeams.Height, 24), Palette.Casing, new(0, -LightBeams.Height / 2 - Thick, 0));
        post.CastNoShadows();
        var voice = ring.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 16));
        ring.Add<EmptyRing>(made => (made.mirror, made.post, made.voice) = (mirror, post, voice));
        mirror.emptyPlace = ring.Group("Place", new(0, LightBeams.Height, 0));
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
