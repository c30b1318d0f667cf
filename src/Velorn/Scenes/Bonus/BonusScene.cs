using Velorn.Scenes.Level1;

namespace Velorn.Scenes.Bonus;

/// <summary>
/// The bonus level: a gallery with four pictures, a gramophone and two
/// chairs with stories. Pictures and music can be downloaded. The plan, north (z) upwards:
/// <code>
///        the well
///      ==window==
/// gramophone chair chair
///   picture     picture
///        bench
///   picture     picture
///      desk
/// </code>
/// </summary>
public sealed class BonusScene : Scene
{
    /// <summary>Inside. The well's own wall closes it in the north.</summary>
    private static readonly Vector3 size = new(12, 4.6f, 17.7f);

    private const float Sill = 0.3f;
    private static readonly Vector2 window = new(9, 3.7f);

    public override void Build(World world)
    {
        Level1Scene.SetAir(world);
        world.Stage.Surroundings.Exposure = 0.72f;
        var level = new SceneObject(world, "LevelDesign");
        Well.Build(level, new Opening(14, Sill - Well.Bottom, window.X, window.Y));
        // The decorative doors in the well must stay closed here.
        foreach (var (x, y, z, wide) in (ReadOnlySpan<(float, float, float, float)>)[(14, 1.7f, 44, 3.6f), (14, 6.5f, 73, 2.8f), (-14, 1.9f, 53, 2.8f), (-14, 6.5f, 69.5f, 2.8f)])
            level.Detail("Closed door", Shapes.Box(0.12f, wide, wide), Palette.Cliff, new(x, y, z));

        var room = Room.Build(level, "Gallery", new(0, 0, 11.1f - size.Z), size,
            new() { Floor = Natural.Planks }, Way.Hole(Side.North, 0, Sill, window.X, window.Y));
        room.Start(new(0, 0, 2.2f));
        BuildWindow(room);
        BuildLight(room);
        for (var i = 0; i < 4; i++)
            Pictures.Build(room, i + 1, new(i % 2 == 0 ? -size.X / 2 : size.X / 2, 0, i < 2 ? 4.7f : 11), i % 2 == 0 ? 90 : -90);
        Listening.Gramophone(room, new(-4.9f, 0, 14.9f), 150);
        Listening.Chair(room, 1, new(-1.7f, 0, 13.9f), 12);
        Listening.Chair(room, 2, new(1.7f, 0, 13.9f), -12);
        BuildBench(room, new(0, 0, 7.7f));
        // Not before the middle of a skirting's line, which would be dark to its ends.
        BuildDesk(room, new(4.7f, 0, 0));
        BuildThanks(room, new(0, 2.5f, 0));
        FameBoards.Build(room, new(-3.6f, 1.75f, 0), 0);
        foreach (var (x, z, large, seed) in (ReadOnlySpan<(float, float, float, int)>)[(-5.3f, 16.9f, 2, 3), (5.3f, 16.9f, 2.3f, 8), (-5.3f, 0.7f, 1.7f, 5)])
            Natural.Potted(room, new(x, 0, z), large, seed);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Menu.ogg");
            player.view.Camera.FarPlane = 160;
        });
    }

    private static void BuildWindow(SceneObject room)
    {
        var pane = room.Group("Window", new(0, Sill, size.Z));
        var half = window.X / 2;
        pane.Detail("Pane", Shapes.Box(window.X, window.Y, 0.03f), Palette.Glass, new(0, window.Y / 2, 0.7f));
        Windows.Etching(pane, new(0, 0.8f, 0.67f), window.X - 0.4f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            pane.Block("Jamb", new(side * (half - 0.12f), 0, -0.06f), new(side * (half + 0.05f), window.Y, 0.95f), Palette.Casing, 0);
        pane.Block("Sill", new(-half, -0.05f, -0.1f), new(half, 0.08f, 0.95f), Natural.DarkWood, 0);
        pane.Detail("Head", Shapes.Box(window.X, 0.12f, 1), Palette.Casing, new(0, window.Y - 0.06f, 0.44f));
        pane.Fine("Line", Shapes.Box(window.X, 0.02f, 0.03f), [Palette.Brass], new(0, 0.09f, -0.1f));
        pane.Barrier("Pane hold", new(-half, 0, 0.6f), new(half, window.Y, 0.8f));
        // It lies across the floor as far as the gramophone.
        Well.ShineIn(room, new(0, 10.5f, size.Z + 25), new(0, 0, 11), 16, 60, 15, 0.5f);
        room.Dust(new(-3, 0.3f, 9), new(3, 3, size.Z), Palette.AmberLight);
        room.Hum("Ambience/Cell", new(0, 2, 9), 22, 0.4f, 8);
    }

    /// <summary>A bench in the middle, from which both walls are visible.</summary>
    private static void BuildBench(SceneObject room, Vector3 at)
    {
        var bench = room.Group("Bench", at);
        bench.Detail("Rug", Shapes.BevelledBox(2.8f, 0.016f, 4.6f, 0.006f), Listening.Wool, new(0, 0.008f, 0));
        bench.Detail("Rug's edge", Shapes.BevelledBox(2.94f, 0.01f, 4.74f, 0.004f), Palette.Blanket, new(0, 0.005f, 0));
        bench.Block("Seat", new(-0.45f, 0.34f, -1.4f), new(0.45f, 0.46f, 1.4f), Listening.Wool, 0.04f);
        bench.Block("Base", new(-0.4f, 0.26f, -1.35f), new(0.4f, 0.34f, 1.35f), Natural.DarkWood, 0.01f);
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            bench.Block("Leg", new(-0.34f, 0.01f, end * 1.12f), new(0.34f, 0.26f, end * 1.02f), Palette.Casing, 0.01f);
    }

    private static void BuildLight(SceneObject room)
    {
        foreach (var z in (ReadOnlySpan<float>)[2.4f, 7.7f, 13])
            Lamps.Pendant(room, new(0, size.Y - 1.1f, z), 1.1f, 0.42f, 1.3f, 10);
        // Beams below the ceiling.
        for (var z = 0f; z < size.Z; z += 5.3f)
            room.Detail("Beam", Shapes.BevelledBox(0.3f, 0.26f, size.X, 0.02f), Palette.Casing, new(0, size.Y - 0.13f, z + 0.15f), new(0, 90, 0));
    }

    /// <summary>A text of thanks on the wall behind the entrance.</summary>
    private static void BuildThanks(SceneObject room, Vector3 at)
    {
        const float Units = 400, Wide = 3.6f, High = 1;
        var page = new SceneObject("Thanks", room) { LocalPosition = at + new Vector3(0, 0, 0.01f), LocalAngles = new(0, 180, 0), LocalScale = new(1 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height) = (Wide * Units, High * Units));
        var words = page.AddLabel("Text", "", new Vector2(Wide, High) * Units);
        (words.Font, words.FontSize, words.Colour, words.Overflow) = (Theme.DisplayFont, 96, Palette.Hex("7A5A34"), TextOverflow.Shrink);
        words.Object.Add<LocalisedLabel>(label => label.Key = "Gallery_Thanks");
        room.Shine(at + new Vector3(0, 1.4f, 1.6f), Palette.AmberLight, 0.9f, 5, 0.5f);
    }

    /// <summary>Against the south wall: what this place is, and where to read more.</summary>
    private static void BuildDesk(SceneObject room, Vector3 at)
    {
        var desk = room.Group("Desk", at);
        desk.Block("Top", new(-1.1f, 0.72f, 0), new(1.1f, 0.78f, 0.75f), Natural.Wood);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            desk.Block("Side", new(side * 1.04f, 0, 0.05f), new(side * 0.96f, 0.72f, 0.7f), Natural.DarkWood);
        desk.Detail("Book", Shapes.BevelledBox(0.34f, 0.05f, 0.46f, 0.012f), Palette.Blanket, new(0.1f, 0.805f, 0.36f), new(0, 14, 0));
        desk.Detail("Pages", Shapes.BevelledBox(0.32f, 0.04f, 0.44f, 0.006f), Palette.Bone, new(0.104f, 0.806f, 0.366f), new(0, 14, 0));
        Signs.RoomName(desk, new(-0.55f, 1.78f, 0), 0, "Gallery_About");
        Signs.RoomName(desk, new(0.55f, 1.78f, 0), 0, "HelpPage");
        Switches.Button(desk, new(-0.55f, 1.25f, 0)).WithWordsAbove().Each(player =>
        {
            player.hints.Set("Gallery");
            IMenu.Current?.PauseForHelp();
        });
        Switches.Button(desk, new(0.55f, 1.25f, 0)).WithWordsAbove().Each(_ => IMenu.Current?.ShowHelp());
        desk.Shine(new(0, 2.4f, 0.8f), Palette.AmberLight, 0.8f, 3.4f, 0.3f);
    }
}
