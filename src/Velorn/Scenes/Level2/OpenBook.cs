namespace Velorn.Scenes.Level2;

/// <summary>An open book. Whoever reads in it turns a leaf, and hears something of the one who read there before.</summary>
internal static class OpenBook
{
    private const float Wide = 0.21f, Long = 0.3f, Thick = 0.022f;

    private static readonly Material cover = new("Book cover") { Colour = Palette.Hex("7A3527"), Smoothness = 0.3f };

    private static readonly Material paper = new("Book paper") { Colour = Palette.Hex("E9E0CB"), Smoothness = 0.05f, HasReflections = false };

    private static readonly Material print = new("Book print") { Colour = Palette.Hex("4B4640"), Smoothness = 0.05f, HasReflections = false };

    /// <param name="at">Where it lies. Its reader stands at the negative z side.</param>
    /// <param name="line">What is said: another line with and without light.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, Func<string> line)
    {
        var book = room.Group("Open book", at, yaw);
        book.Detail("Cover", Shapes.BevelledBox(2 * Wide + 0.03f, 0.01f, Long + 0.03f, 0.004f), cover, new(0, 0.005f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The pages rise towards the fold.
            var page = book.Group("Pages", new(side * Wide / 2, 0.01f + Thick / 2, 0));
            page.LocalAngles = new(0, 0, -side * 3);
            page.Detail("Paper", Shapes.BevelledBox(Wide, Thick, Long, 0.004f), paper);
            page.Fine("Print", Print(side), [print], new(0, Thick / 2 + 0.001f, 0));
        }
        book.Detail("Ribbon", Shapes.Box(0.012f, 0.003f, 0.1f), cover, new(0.01f, 0.008f, -Long / 2 - 0.04f));

        var leaf = book.Group("Leaf", new(0, 0.01f + Thick + 0.006f, 0));
        leaf.Moving("Paper", Shapes.Box(Wide - 0.006f, 0.0015f, Long - 0.006f), paper, new(Wide / 2, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            leaf.Fine("Print", Print(1), [print], new(Wide / 2, side * 0.0015f, 0), new(side < 0 ? 180 : 0, 0, 0));
        leaf.SetActive(false);
        var turns = book.Add<ClipPlayer>().Add(new AnimationClip("Turn").Show("Leaf", (0, true), (0.6f, false))
            .Turn("Leaf", AnimationClip.Curves(Curve.Eased, (0, new(0, 0, -3)), (0.58f, new(0, 0, 177)))));

        var read = Switches.Make(book, new(0, 0.02f, 0), new(2 * Wide, 0.05f, Long), []);
        (read.prompt, read.ignoreLaser, read.ActivateButtonSound) = ("Read", true, null);
        // It is thin, and lies low.
        Switches.Reach(read, new(0, 0.12f, 0), new(0.7f, 0.34f, 0.6f));
        read.m_pointLight!.Object.DestroyNow();
        read.m_pointLight = null;
        book.Get<AudioSource>()!.Clip = AudioClip.Load("Sounds/Devices/Page.ogg");
        var words = book.Group("Words").Add<DialogController>(said => said.oncePerVisit = true);
        read.Each(_ =>
        {
            turns.Play();
            words.dialogToActivate = [line()];
            words.Activate();
        });
    }

    /// <summary>Lines of words, with a paragraph here and there.</summary>
    private static Mesh Print(int page)
    {
        // From afar they would waver.
        var build = new MeshBuilder().From(Seen.Near);
        for (var row = 0; row < 13; row++)
        {
            var wide = (Wide - 0.05f) * (row % 5 == 4 ? 0.5f : 0.94f + 0.06f * TileNoise.Hash(row, page));
            build.Rectangle(new(0.025f - Wide / 2, 0, 0.118f - row * 0.019f), new(wide, 0, 0), new(0, 0, -0.006f));
        }
        return build.Build("Print", isMeasured: false);
    }
}
