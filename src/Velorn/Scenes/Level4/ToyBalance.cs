namespace Velorn.Scenes.Level4;

/// <summary>
/// A toy at the aviary's entrance that demonstrates the danger: a cage opens, the birds leave, the stone
/// at the rope's other end sinks, and the figure on the pan is thrown past the way out, against the lid.
/// A small log beside it hints at the solution.
/// </summary>
internal static class ToyBalance
{
    private const float Table = 0.74f, Lid = 0.86f, Low = 0.07f, High = 0.6f, Pan = 0.25f, Knot = 0.36f, Stone = 0.6f;

    /// <summary>The stone's place beside the pan, the height of the way out, and where the rope runs over the lid.</summary>
    private const float Aside = 0.335f, WayOut = 0.34f, Over = Lid + 0.085f;

    /// <summary>The times at which the cage opens, the birds are gone, the figure hits the lid, and everything returns.</summary>
    private const float Opens = 1.6f, Gone = 2.5f, Hits = 2.85f, Sinks = 5, Back = 6.2f, Whole = 8;

    public static void Build(SceneObject room, Vector3 at)
    {
        var stand = room.Group("Toy balance", at, 24);
        stand.Block("Table", new(-0.46f, 0, -0.3f), new(0.46f, Table, 0.3f), Natural.DarkWood, 0.02f);
        // The light of what the toy covers is black up to its edge.
        stand.Fine("Table top", Shapes.BevelledBox(0.93f, 0.02f, 0.61f, 0.008f), [Natural.DarkWood], new(0, Table - 0.006f, 0));
        stand.Shine(new(0, Table + 1.2f, -0.7f), Palette.AmberLight, 0.9f, 3, 0.2f);
        var toy = stand.Group("Toy", new(0, Table, 0));
        toy.Detail("Foot", Shapes.BevelledBox(0.84f, 0.04f, 0.52f, 0.01f), Palette.TealPaint, new(0, 0.02f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            toy.Fine("Post", Shapes.Cylinder(0.011f, Lid, 10), [Palette.Brass], new(side * 0.37f, Lid / 2, 0.16f));
        toy.Detail("Lid", Shapes.BevelledBox(0.8f, 0.035f, 0.42f, 0.01f), Palette.Brass, new(0, Lid + 0.03f, 0.02f));
        // Red below, like the mark on the large one, and thick enough to be seen from the side.
        const float Boss = 0.2f;
        toy.Fine("Boss", Forms.Disc(0.075f, Boss, 28), [Palette.Casing], new(-0.09f, Lid + 0.012f, 0));
        toy.Fine("Mark", Forms.Disc(0.085f, 0.035f, 28), [Palette.Vermilion], new(-0.09f, Lid + 0.035f - Boss, 0));
        var blow = toy.Fine("Blow", Forms.Ring(0.1f, 0.19f, 0.012f, 28), [Palette.Vermilion], new(-0.09f, Lid - Boss + 0.01f, 0));
        blow.SetActive(false);
        toy.Detail("Log", Shapes.Cylinder(0.028f, 0.15f, 14), Natural.Bark, new(-0.33f, 0.068f, -0.2f), new(0, 20, 90));

        var pan = toy.Group("Pan", new(0, Low, 0));
        pan.Fine("Disc", Forms.Disc(Pan, 0.016f, 36), [Palette.Brass]);
        pan.Fine("Plate", Shapes.BevelledBox(0.1f, 0.008f, 0.1f, 0.003f), [Palette.Cyan], new(-0.02f, 0.004f, -0.15f));
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 120 * Angles.ToRadians);
            var foot = new Vector3(sin, 0, cos) * (Pan - 0.015f);
            var way = new Vector3(0, Knot, 0) - foot;
            pan.Fine("Thread", Shapes.Cylinder(0.0025f, way.Length(), 5), [Palette.WornBrass], foot + way / 2).LocalRotation = Angles.FromTo(Vector3.UnitY, way);
        }
        AddChild(pan.Group("Child", new(-0.09f, 0, 0)));
        var cage = new Birdcage(pan, "Cage", new(0.1f, 0, 0.03f), 0.095f, 0.19f, 12, 0.0028f, Palette.Brass);
        pan.Fine("Round the cage", Forms.Ring(0.1f, 0.112f, 0.006f, 28), [Palette.Vermilion], new(0.1f, 0.003f, 0.03f));
        var stone = toy.Group("Stone", new(Aside, Stone, 0));
        stone.Fine("Stone", Forms.Turned("Toy stone", 14, new(0.001f, 0.09f), new(0.045f, 0.05f), new(0.05f, 0), new(0.001f, -0.01f)), [Palette.DarkCliff]);
        stone.Fine("Band", Forms.Ring(0.045f, 0.052f, 0.012f, 20), [Palette.Brass], new(0, 0.03f, 0));
        AddRope(toy);
        AddWayOut(toy);

        // The same sound as the large one, but higher.
        toy.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance, source.Volume, source.Pitch) = (AudioClip.Load("Sounds/Devices/Lid.ogg"), true, 7, 0.3f, 3));
        Vector3 crushed = new(1.45f, 0.55f, 1.45f);
        Vector3 down = new(0, Low, 0), up = new(0, High - 0.1f, 0);
        var play = cage.Opens(new AnimationClip("Play", Whole, loops: true), "Pan/Cage", Opens - 0.2f, Back + 0.5f)
            .Move("Pan", (0, down), (Gone, down), (Gone + 0.15f, down + new Vector3(0, 0.03f, 0)), (Hits, up), (Hits + 0.08f, up - new Vector3(0, 0.04f, 0)), (Hits + 0.18f, up), (Sinks, up), (Back, down), (Whole, down))
            .Move("Stone", (0, new(Aside, Stone, 0)), (Gone, new(Aside, Stone, 0)), (Hits, new(Aside, 0.06f, 0)), (Sinks, new(Aside, 0.06f, 0)), (Back, new(Aside, Stone, 0)), (Whole, new(Aside, Stone, 0)))
            .Scale("Pan's rope", (0, Rope(Low + Knot)), (Gone, Rope(Low + Knot)), (Hits, Rope(up.Y + Knot)), (Sinks, Rope(up.Y + Knot)), (Back, Rope(Low + Knot)), (Whole, Rope(Low + Knot)))
            .Scale("Stone's rope", (0, Rope(Stone + 0.09f)), (Gone, Rope(Stone + 0.09f)), (Hits, Rope(0.15f)), (Sinks, Rope(0.15f)), (Back, Rope(Stone + 0.09f)), (Whole, Rope(Stone + 0.09f)))
            // Crushed, until the pan is down again.
            .Scale("Pan/Child", (0, Vector3.One), (Hits - 0.1f, Vector3.One), (Hits, crushed), (Back, crushed), (Back + 0.4f, Vector3.One), (Whole, Vector3.One))
            .Show("Blow", (0, false), (Hits, true), (Hits + 0.7f, false))
            .Call(Hits, nameof(AudioSource.Play));
        for (var i = 0; i < 3; i++)
        {
            var name = "Bird " + i;
            AddBird(toy.Group(name));
            Vector3 on = new(0.1f + 0.05f * (i - 1), Low, 0.03f + (i == 1 ? 0.045f : -0.02f)), off = new(0.05f + 0.13f * i, 0.04f, -0.235f);
            var leaves = Opens + 0.3f + 0.22f * i;
            // Over the bars.
            var over = Vector3.Lerp(on, off, 0.35f) with { Y = Low + 0.19f };
            play.Move(name, (0, on), (leaves, on), (leaves + 0.14f, over), (leaves + 0.28f, off), (Back - 0.4f, off), (Back - 0.2f, over), (Back, on), (Whole, on))
                .Turn(name, (0, new(0, 150 + 40 * i, 0)), (leaves, new(0, 180, 0)), (Back - 0.5f, new(0, 180, 0)), (Back - 0.4f, default), (Whole, new(0, 150 + 40 * i, 0)));
        }
        toy.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(play);
    }

    /// <summary>From the pan over two wheels to the stone: one sees that the one sinks when the other rises.</summary>
    private static void AddRope(SceneObject toy)
    {
        const float Thick = 0.004f;
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("Pan's rope", 0), ("Stone's rope", Aside)])
        {
            // One metre long, and scaled to what hangs down.
            toy.Group(name, new(x, Over, 0)).Fine("Rope", Shapes.Cylinder(Thick, 1, 6), [Palette.Bone], new(0, -0.5f, 0));
            toy.Fine("Wheel", Forms.Disc(0.035f, 0.014f, 24), [Palette.Brass], new(x, Over - 0.03f, 0.007f), new(90, 0, 0));
        }
        toy.Fine("Rope", Shapes.Cylinder(Thick, Aside, 6), [Palette.Bone], new(Aside / 2, Over + 0.004f, 0), new(0, 0, 90));
    }

    /// <summary>The scale of a rope that ends at that height.</summary>
    private static Vector3 Rope(float end) => new(1, Over - end, 1);

    /// <summary>The gallery with its door, amber like the large one's: there one wants to get off, and not to be thrown past it.</summary>
    private static void AddWayOut(SceneObject toy)
    {
        toy.Fine("Gallery", Forms.Ring(Pan + 0.012f, Pan + 0.034f, 0.014f, 48), [Palette.Brass], new(0, WayOut, 0));
        toy.Fine("Gallery line", Forms.Ring(Pan + 0.008f, Pan + 0.014f, 0.018f, 48), [Palette.Amber], new(0, WayOut, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            toy.Fine("Arm", Shapes.Box(0.13f, 0.01f, 0.016f), [Palette.Brass], new(side * 0.31f, WayOut, 0.145f), new(0, -side * 14, 0));
        toy.Fine("Door", Shapes.BevelledBox(0.12f, 0.2f, 0.016f, 0.004f), [Palette.TealPaint], new(0, WayOut + 0.1f, Pan + 0.03f));
        toy.Fine("Light in the door", Shapes.Panel(0.08f, 0.17f), [Palette.Amber], new(0, WayOut + 0.09f, Pan + 0.021f));
    }

    private static void AddChild(SceneObject child)
    {
        child.Fine("Coat", Forms.Turned("Tin coat", 16, new(0.001f, 0.19f), new(0.034f, 0.18f), new(0.058f, 0.035f), new(0.001f, 0.035f)), [Palette.Blanket]);
        child.Fine("Head", Shapes.Sphere(0.045f, 16), [Palette.Bone], new(0, 0.225f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            child.Fine("Boot", Shapes.BevelledBox(0.028f, 0.036f, 0.05f, 0.006f), [Palette.Casing], new(side * 0.022f, 0.018f, -0.006f));
    }

    private static void AddBird(SceneObject bird)
    {
        bird.Fine("Body", Forms.Turned("Tin bird", 14, new(0.001f, 0.05f), new(0.016f, 0.034f), new(0.02f, 0), new(0.011f, -0.034f), new(0.001f, -0.05f)), [Palette.Casing], new(0, 0.04f, 0), new(62, 0, 0));
        bird.Fine("Head", Shapes.Sphere(0.015f, 12), [Palette.Casing], new(0, 0.068f, 0.034f));
        bird.Fine("Beak", Shapes.Box(0.006f, 0.005f, 0.02f), [Palette.Amber], new(0, 0.066f, 0.054f));
    }
}
