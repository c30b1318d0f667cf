using Velorn.Scenes.Level1;

namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// The final film: the first cell in the morning, with an empty bed and an open window. It is built far below
/// the hill, away from everything else.
/// </summary>
internal static class Film
{
    private const float Window = 4.6f, Sill = 0.9f, Wide = 1.7f, Tall = 1.75f;

    /// <summary>The lake's volume.</summary>
    private const float Water = 0.25f;

    private const float SkyWide = 110, SkyHigh = 32;

    /// <summary>How steeply the meadow below the window goes down: 12 degrees.</summary>
    private const float BankFall = 0.2126f;

    private static readonly Vector3 size = new(7, 3.4f, 9.5f);

    public static DeviceCameraController Build(World world)
    {
        var film = new SceneObject(world, "Film") { LocalPosition = new(0, -60, 0) };
        var room = Room.Build(film, "Cell", default, size, new() { SideWalls = Palette.Bone, Open = [Side.North] }, Way.Hole(Side.East, Window, Sill, Wide, Tall));
        Cell.BuildSlits(room);
        Cell.BuildBed(room, isLater: true);
        room.Detail("Morning", Shapes.Panel(9, 4), Palette.Daylight, new(0, 1.7f, 12));
        room.Beam(new(-1, 7, 17), new(0.4f, 0, 4), Palette.Hex("FFE2B4"), 16, 40, 34, 0.4f);
        BuildWindow(room);
        room.Shine(new(0, 2.6f, 6), Palette.Hex("FFE2B4"), 1, 11, 1.5f);
        room.Shine(new(-0.6f, 2.4f, 2), Palette.Hex("FFE2B4"), 0.9f, 7, 1.2f);
        room.Dust(new(-2.5f, 0.2f, 1), new(3, 2.8f, 9), Palette.Hex("FFE2B4"));

        var words = new SceneObject("Words", room, active: false) { LocalPosition = new(3.9f, 2.44f, Window), LocalAngles = new(0, 90, 0), LocalScale = new(0.0022f) };
        words.Add<WorldPage>(page => (page.Width, page.Height, page.PixelsPerUnit) = (520, 140, 2));
        // So narrow that the wings of the window leave it free from the first picture on.
        var label = words.AddLabel("Text", "", new(520, 140));
        (label.Font, label.FontSize, label.Colour, label.Overflow) = (Theme.DisplayFont, 82, Palette.Hex("3A3126"), TextOverflow.Shrink);
        label.Object.Add<LocalisedLabel>(text => text.Key = "GoodMorning");

        var eye = new SceneObject("Eye", film);
        var view = eye.Add<Camera>(camera => (camera.Order, camera.FieldOfView, camera.FarPlane, camera.Enabled) = (5, 52, 60, false));
        eye.Add<AudioListener>();
        eye.SetActive(false);
        AddSound(film);
        var reel = film.Add<ClipPlayer>().Add(Reel());
        film.SetActive(false);
        var control = new SceneObject(world, "Last minute", active: false);
        return control.Add<DeviceCameraController>(made => (made.envCam, made.film) = (view, reel));
    }

    /// <summary>The slits, the light on the floor, the bed, and at last the window.</summary>
    private static AnimationClip Reel()
    {
        ReadOnlySpan<(float Time, Vector3 Eye, Vector3 Target)> keys =
        [
            (0, new(0.4f, 1.3f, 6.4f), new(0.2f, 1.5f, 11)), (9, new(0.1f, 1.4f, 3.4f), new(0, 1.2f, 9)),
            (17, new(0.8f, 1.3f, 3.4f), new(-2.6f, 0.5f, 2)), (21, new(0.9f, 1.25f, 3.6f), new(-2.6f, 0.5f, 2)),
            (29, new(-0.9f, 1.5f, 4.4f), new(3.6f, 1.6f, Window)), (34, new(0.4f, 1.72f, Window), new(3.6f, 1.78f, Window)),
            // The words stay, while it grows dark and quiet.
            (48, new(0.75f, 1.72f, Window), new(3.6f, 1.78f, Window)),
        ];
        var path = Shots.PathOf("Film", "Eye", keys);
        return path.Show("Cell/Words", (0, false), (31, true))
            .Set<AudioSource>("Water", nameof(AudioSource.Volume), (0, Water), (40, Water), (48, 0));
    }

    private static void BuildWindow(SceneObject room)
    {
        var inside = size.X / 2;
        var window = room.Group("Window", new(inside, Sill, Window));
        window.Block("Board", new(-0.16f, -0.05f, -Wide / 2 - 0.1f), new(0.34f, 0, Wide / 2 + 0.1f), Natural.Wood, 0.015f);
        window.Detail("Head", Shapes.BevelledBox(0.12f, 0.08f, Wide + 0.22f, 0.012f), Natural.Wood, new(0, Tall + 0.03f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            window.Detail("Jamb", Shapes.BevelledBox(0.12f, Tall, 0.08f, 0.012f), Natural.Wood, new(0, Tall / 2, side * (Wide / 2 + 0.03f)));
            // Both wings stand open into the room.
            var wing = window.Group("Wing", new(-0.02f, 0, side * Wide / 2), side * 68);
            foreach (var edge in (ReadOnlySpan<float>)[0.03f, Wide / 2 - 0.03f])
                wing.Detail("Stile", Shapes.BevelledBox(0.04f, Tall, 0.05f, 0.008f), Natural.Wood, new(0, Tall / 2, -side * edge));
            foreach (var up in (ReadOnlySpan<float>)[0.03f, Tall / 2, Tall - 0.03f])
                wing.Detail("Bar", Shapes.BevelledBox(0.035f, 0.05f, Wide / 2, 0.008f), Natural.Wood, new(0, up, -side * Wide / 4));
            wing.Detail("Pane", Shapes.Box(0.006f, Tall, Wide / 2), Palette.Glass, new(0, Tall / 2, -side * Wide / 4));
        }
        room.Fine("Sky", Shapes.Panel(SkyWide, SkyHigh), [sky], new(inside + 45, SkyHigh / 2 - 2, Window), new(0, 90, 0));
        room.Fine("Sun", Forms.Disc(1.5f, 0.02f, 40), [morningSun], new(inside + 44.4f, 4.5f, Window + 8.6f), new(0, 0, 90));
        Hills(24, 4.6f, 2, 43.5f, 20, farthestHills);
        Hills(30, 3.6f, 7, 43.5f, -16, farthestHills);
        Hills(17, 3.2f, 3, 41, 15, farHills);
        Hills(14, 2.2f, 5, 41, -17, farHills);
        room.Fine("Lake", Shapes.Plane(45, 90), [Palette.Lake], new(inside + 22.5f, -0.55f, Window));
        room.Reflect(new(inside, -3, Window - 45), new(inside + 45, 20, Window + 45));
        // A meadow goes down to the shore, from right below the window.
        room.Fine("Bank", Shapes.Plane(7, 18), [Meadow.Ground], new(inside + 3.8f, 0.14f, Window), new(0, 0, -12));
        // The hill that was just climbed, and on it the tree.
        Hill.Model(room, new(inside + 17, -0.5f, Window - 0.6f), 0.42f);
        var sun = room.Beam(new(inside + 4, 7, Window + 24), new(inside + 17, 1, Window), Palette.Hex("FFE2B4"), 3.4f, 60, 70, 0.5f);
        (sun.IsFixed, sun.Shadows) = (false, LightShadows.None);
        room.Beam(new(inside + 3.5f, 4.4f, Window + 1), new(0, 0.2f, Window - 0.8f), Palette.Hex("FFE2B4"), 13, 14, 46, 0.5f);
        // Low in the middle, where one looks out.
        Meadow.OnBank(room, new(inside + 0.9f, 0.14f + 2.9f * BankFall, Window), new(6, 5.4f), BankFall, place => 0.17f + 0.1f * Smoothing.SmoothStep(0.3f, 1.6f, MathF.Abs(place.Y)));
        Flowers.Some(room,
        [
            (OnBank(1.05f, 0.5f), 0, 0.2f), (OnBank(1.2f, 0.28f), 1, 0.17f), (OnBank(1.1f, -0.58f), 2, 0.22f), (OnBank(1.15f, -0.36f), 0, 0.15f), (OnBank(1.3f, 0.02f), 2, 0.16f),
            (OnBank(1.7f, 0.62f), 0, 0.34f), (OnBank(1.9f, 0.46f), 0, 0.27f), (OnBank(2.3f, 0.74f), 0, 0.36f), (OnBank(1.6f, -0.68f), 0, 0.33f), (OnBank(2.2f, -0.5f), 2, 0.28f),
            (OnBank(2.4f, -0.78f), 2, 0.33f), (OnBank(2.7f, -0.62f), 1, 0.34f), (OnBank(3.1f, 0.3f), 1, 0.3f), (OnBank(2.9f, 0.9f), 1, 0.36f), (OnBank(3.4f, -0.2f), 0, 0.29f),
            (OnBank(3.6f, 1.1f), 0, 0.33f), (OnBank(3.9f, -1.1f), 0, 0.35f), (OnBank(4.2f, 0.6f), 2, 0.3f), (OnBank(4.4f, -0.7f), 1, 0.3f),
        ]);

        Vector3 OnBank(float away, float aside) => new(inside + away, 0.14f - (away - 3.8f) * BankFall, Window + aside);

        // Flat, so that none reaches through another.
        void Hills(float wide, float high, int seed, float away, float aside, Material look) =>
            room.Fine("Far hills", FarIslands.Mound(wide, high, seed), [look], new(inside + away, -0.6f, Window + aside), new(0, 90, 0)).LocalScale = new(1, 1, 0.05f);
    }

    private static void AddSound(SceneObject film)
    {
        // Written for this film: it begins with the first picture, and the words come with its last part.
        film.Group("Music").Add<AudioSource>(source => (source.Clip, source.Group, source.PlaysOnEnable) =
            (AudioClip.Load("Music/GoodMorning.ogg"), SoundGroup.Music, true));
        // All effects are silent by then.
        film.Group("Water").Add<AudioSource>(source => (source.Clip, source.Group, source.PlaysOnEnable, source.Loop, source.Volume) =
            (AudioClip.Load("Sounds/Ambience/Water.ogg"), SoundGroup.Voices, true, true, Water));
    }

    private static readonly Material sky = new("Morning sky")
    {
        Shading = Shading.Unlit,
        Colour = Colour.White,
        TextureScale = new(1 / SkyWide, 1 / SkyHigh),
        // Blue above, the colour of peaches where the hills begin, thin clouds between, and the sun just behind the hill.
        Texture = Surfaces.Make("Morning sky", (u, v) =>
        {
            var low = Smoothing.SmoothStep(0.25f, 0.86f, v);
            var cloud = Smoothing.SmoothStep(0.1f, 0.8f, TileNoise.Spots(u, v, 4, 18, 3) + 0.5f * TileNoise.Spots(u, v, 11, 40, 4)) * Smoothing.SmoothStep(0.9f, 0.6f, v);
            var sun = 1 - Smoothing.SmoothStep(0, 0.3f, Vector2.Distance(new(u * SkyWide / SkyHigh, v), new(0.4f * SkyWide / SkyHigh, 0.86f)));
            var light = 0.55f * cloud + 0.7f * sun * sun;
            return new SurfacePoint(Colour.Lerp(Colour.Lerp(Palette.Hex("7FB2DB"), Palette.Hex("FBCBA4"), low), Palette.Hex("FFF0D2"), light), 0, 1);
        }, 512).Colour,
    };

    private static readonly Material morningSun = new("Morning sun") { Shading = Shading.Unlit, Colour = Palette.Hex("FFF4D8"), Emission = Palette.Hex("FFE0A0") * 2 };

    private static readonly Material farHills = Flat("C9A596"), farthestHills = Flat("E3BFA6");

    /// <summary>Against the light there is only its colour.</summary>
    private static Material Flat(string colour) => new("Outside") { Shading = Shading.Unlit, Colour = Palette.Hex(colour) };
}
