namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// Five stones on the bare top, each with a sign, and between them what plays their notes. On a rock by the way lies a
/// book in which a child has written the signs down in their order.
/// </summary>
internal static class Tune
{
    /// <summary>As the terminal writes its notes, in the order of the tune.</summary>
    private const string Signs = "=+@?$";

    private const float Ring = 4.2f;

    public static HackingTerminal Build(SceneObject buttons)
    {
        var top = Hill.On(Hill.Top.X, Hill.Top.Y);
        // Not in their order: that is for the ear, or for who has found the book.
        foreach (var (i, sign) in "@=$+?".Index())
        {
            var (sin, cos) = MathF.SinCos((i - 2) * 0.62f);
            BuildStone(buttons, Hill.On(top.X + sin * Ring, top.Z + cos * Ring), MathF.Atan2(sin, cos) * Angles.ToDegrees + 180, sign, i);
        }
        var terminal = Terminals.Build(buttons, top, 180, isWhole: true);
        terminal.onHacked.Add(Sinking(buttons.FindChild("Terminal")!), nameof(PlayAnimation.Activate));
        return terminal;
    }

    /// <summary>Where the tree comes, the last machine goes.</summary>
    private static PlayAnimation Sinking(SceneObject stand)
    {
        stand.Loosen();
        var at = stand.LocalPosition;
        stand.Add<ClipPlayer>().Add(new AnimationClip("Sink").Move("", (0, at), (2.5f, at), (7, at - new Vector3(0, 2, 0))).Show("", (0, true), (7, false)));
        return stand.Add<PlayAnimation>();
    }

    private static void BuildStone(SceneObject buttons, Vector3 at, float yaw, char sign, int number)
    {
        // Their heads are seen from the shore.
        var height = 3 + 0.7f * TileNoise.Hash(number, 9);
        var stone = buttons.Group("Stone", at, yaw);
        // They have stood there for long, and not all of them straight.
        stone.LocalAngles += new Vector3(5 * TileNoise.Hash(number, 4) - 2, 0, 7 * TileNoise.Hash(number, 5) - 3.5f);
        stone.Block("Slab", new(-0.42f, -0.6f, -0.2f), new(0.42f, height, 0.2f), Natural.WetRock, 0.07f);
        Write(stone, sign.ToString(), new(0, height - 0.5f, 0.205f), new(0, 180, 0), 0.0034f, Palette.AmberLight);
        stone.Shine(new(0, height - 0.4f, 0.5f), Palette.AmberLight, 0.35f, 1.8f, 0.2f);
    }

    public static void BuildBook(SceneObject notebook)
    {
        var rock = Hill.On(-5, 11.5f);
        notebook.Group("Rock", rock, 24).Block("Stone", new(-0.6f, -0.5f, -0.48f), new(0.6f, 0.62f, 0.48f), Natural.WetRock, 0.2f);
        var book = Cubes.Build(notebook, rock + new Vector3(0, 0.63f, 0), 10);
        (book.Object.Name, book.isBook) = ("Book", true);
        book.Object.LocalPosition = rock + new Vector3(0, 0.66f, 0);
        book.m_boxCollider!.Size = new(0.46f, 0.05f, 0.32f);
        var shown = book.m_defaultObject!.Get<MeshRenderer>()!;
        (shown.Mesh, shown.Materials) = (Pages(), [Palette.Blanket, Palette.Bone]);
        Write(book.Object, Signs, new(0, 0.027f, 0), new(90, 0, 0), 0.00062f, Palette.Hex("2B3A55"));
        book.Object.GetInChildren<Light>(includeInactive: true)!.Object.SetActive(false);
    }

    /// <summary>Open, its back down.</summary>
    private static Mesh Pages()
    {
        var build = new MeshBuilder().Box(new(0, -0.018f, 0), new(0.46f, 0.012f, 0.32f));
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * 0.111f, 0.005f, 0), new(0.218f, 0.034f, 0.3f));
        return build.Build("Book");
    }

    private static void Write(SceneObject on, string text, Vector3 at, Vector3 angles, float scale, Colour colour)
    {
        var page = new SceneObject("Signs", on) { LocalPosition = at, LocalAngles = angles, LocalScale = new(scale) };
        page.Add<WorldPage>(words => (words.Width, words.Height) = (120 + 100 * text.Length, 240));
        var label = page.AddLabel("Text", text, new(120 + 100 * text.Length, 240));
        (label.Font, label.FontSize, label.Spacing, label.Colour) = (Theme.DisplayFont, 150, 0.1f, colour);
    }
}
