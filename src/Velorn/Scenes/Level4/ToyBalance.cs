namespace Velorn.Scenes.Level4;

/// <summary>
/// A tin toy beside the way in: a bird hops off the pan, and up goes the pan, and the tin child on it knocks his head. Again
/// and again. It is the only warning there is.
/// </summary>
internal static class ToyBalance
{
    private const float Table = 0.95f, Lid = 0.52f, Low = 0.1f, High = 0.315f;

    public static void Build(SceneObject room, Vector3 at)
    {
        var stand = room.Group("Toy balance", at, 24);
        stand.Block("Table", new(-0.34f, 0, -0.26f), new(0.34f, Table, 0.26f), Natural.DarkWood, 0.02f);
        stand.Shine(new(0, Table + 1.1f, -0.5f), Palette.AmberLight, 0.5f, 2.6f, 0.2f);
        var toy = stand.Group("Toy", new(0, Table, 0));
        toy.Detail("Foot", Shapes.BevelledBox(0.56f, 0.04f, 0.3f, 0.01f), Palette.TealPaint, new(0, 0.02f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            toy.Fine("Post", Shapes.Cylinder(0.008f, Lid, 10), [Palette.Brass], new(side * 0.14f, Lid / 2, 0.08f));
        toy.Fine("Lid", Forms.Turned("Toy lid", 24, new(0.001f, 0.05f), new(0.1f, 0.035f), new(0.16f, 0), new(0.001f, -0.004f)), [Palette.Brass], new(0, Lid, 0));

        var pan = toy.Group("Pan", new(0, Low, 0));
        pan.Fine("Disc", Forms.Disc(0.12f, 0.012f, 28), [Palette.Brass]);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            pan.Fine("Thread", Shapes.Cylinder(0.002f, 0.5f, 4), [Palette.Steel], new(side * 0.11f, 0.25f, 0));
        AddChild(pan.Group("Child", new(-0.045f, 0, 0)));
        AddBird(toy.Group("Bird", new(0.055f, Low, 0)));

        // The same note as the large one, higher up.
        toy.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance, source.Volume, source.Pitch) = (AudioClip.Load("Sounds/Devices/Lid.ogg"), true, 7, 0.25f, 4));
        Vector3 on = new(0.055f, Low, 0), off = new(0.22f, 0.04f, 0);
        toy.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Play", 6.4f, loops: true)
            .Move("Bird", (0, on), (1.2f, on), (1.35f, new(0.14f, Low + 0.11f, 0)), (1.5f, off), (4.6f, off), (4.75f, new(0.14f, Low + 0.11f, 0)), (4.9f, on), (6.4f, on))
            .Turn("Bird", (0, default), (0.6f, default), (0.7f, new(0, 60, 0)), (1.5f, new(0, 60, 0)), (1.9f, new(0, -60, 0)), (4.5f, new(0, -60, 0)), (4.9f, default), (6.4f, default))
            .Move("Pan", (0, new(0, Low, 0)), (1.45f, new(0, Low, 0)), (1.6f, new(0, High, 0)), (1.68f, new(0, High - 0.03f, 0)), (1.76f, new(0, High, 0)), (3.4f, new(0, High, 0)), (4.3f, new(0, Low, 0)), (6.4f, new(0, Low, 0)))
            .Call(1.6f, nameof(AudioSource.Play)));
    }

    private static void AddChild(SceneObject child)
    {
        child.Fine("Coat", Forms.Turned("Tin coat", 16, new(0.001f, 0.12f), new(0.02f, 0.115f), new(0.036f, 0.02f), new(0.001f, 0.02f)), [Palette.Blanket]);
        child.Fine("Head", Shapes.Sphere(0.03f, 14), [Palette.Bone], new(0, 0.145f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            child.Fine("Boot", Shapes.BevelledBox(0.018f, 0.022f, 0.03f, 0.004f), [Palette.Casing], new(side * 0.014f, 0.011f, -0.004f));
    }

    private static void AddBird(SceneObject bird)
    {
        bird.Fine("Body", Forms.Turned("Tin bird", 14, new(0.001f, 0.06f), new(0.018f, 0.04f), new(0.022f, 0), new(0.012f, -0.04f), new(0.001f, -0.06f)), [Palette.Casing], new(0, 0.045f, 0), new(62, 0, 0));
        bird.Fine("Head", Shapes.Sphere(0.017f, 12), [Palette.Casing], new(0, 0.078f, 0.04f));
        bird.Fine("Beak", Shapes.Box(0.006f, 0.005f, 0.022f), [Palette.Amber], new(0, 0.076f, 0.064f));
    }
}
