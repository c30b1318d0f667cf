namespace Velorn.Templates;

/// <summary>Terminals that are unlocked by playing a tune, or its beginning.</summary>
public static class Terminals
{
    /// <summary>The signs of the tune's notes, in its order: D F A G E.</summary>
    private const string Tune = "=+@?$";

    private static readonly (char, AudioClip)[] notes = [('=', Load("D")), ('$', Load("E")), ('+', Load("F")), ('?', Load("G")), ('@', Load("A"))];
    private static readonly AudioClip beginning = Load("Beginning"), whole = Load("Whole");

    /// <summary>A stand with a screen. Its front is at the negative z side.</summary>
    /// <param name="isWhole">Requires all five notes instead of three.</param>
    public static HackingTerminal Build(SceneObject parent, Vector3 at, float yaw, bool isWhole, params SceneObject[] targets)
    {
        const float Height = 1.25f, Lean = -28;
        var terminal = HackingPage.Build(parent, isWhole ? whole : beginning, notes).Sounding();
        var code = terminal.page.m_correctCombination = isWhole ? Tune : Tune[..3];
        terminal.page.m_defaultCombination = new string('-', code.Length);

        var place = parent.Group("Terminal", at + new Vector3(0, Height, 0), yaw);
        terminal.page.answer = place.Add<AudioSource>(source => source.Group = SoundGroup.Interface);
        place.Detail("Foot", Forms.Disc(0.34f, 0.05f, 28), Palette.Casing, new Vector3(0, 0.05f - Height, 0));
        place.Detail("Post", Shapes.BevelledBox(0.2f, Height - 0.1f, 0.14f, 0.03f), Palette.Casing, new Vector3(0, -Height / 2, -0.06f));
        place.Detail("Edge", Shapes.BevelledBox(0.03f, Height - 0.2f, 0.145f, 0.006f), Palette.Brass, new Vector3(0, -Height / 2 - 0.03f, -0.06f));
        place.Barrier("Stand", new Vector3(-0.25f, -Height, -0.25f), new Vector3(0.25f, -0.15f, 0.2f));
        var lean = new Vector3(Lean, 0, 0);
        Vector3 On(float depth) => Vector3.Transform(new Vector3(0, 0, depth), Angles.FromEuler(lean));
        place.Detail("Head", Shapes.BevelledBox(0.74f, 0.5f, 0.1f, 0.025f), Palette.Casing, default, lean);
        var frame = new SceneObject("ButtonMesh", place) { LocalPosition = On(0.05f), LocalAngles = lean };
        frame.Add<MeshRenderer>(back => (back.Mesh, back.Material) = (Shapes.Box(0.66f, 0.42f, 0.01f), Palette.Steel));
        foreach (var (name, glow) in (ReadOnlySpan<(string, Material)>)[("CyanPlaneButton", Palette.Cyan), ("GreenPlaneButton", Palette.Green)])
            frame.Moving(name, Shapes.Box(0.67f, 0.43f, 0.011f), glow);
        var screen = new SceneObject("Screen", place) { LocalPosition = On(0.058f), LocalAngles = new Vector3(-Lean, 180, 0), LocalScale = new Vector3(0.001f) };
        screen.Add<WorldPage>(page => (page.Width, page.Height, page.Background, page.Glow) = (640, 400, Theme.Ink, 1));
        terminal.screen = screen.AddLabel("Code", terminal.page.m_defaultCombination, new Vector2(620, 200), new Vector2(12, 0));
        (terminal.screen.Font, terminal.screen.FontSize, terminal.screen.Spacing, terminal.screen.Colour) = (Theme.DisplayFont, 100, 0.2f, Theme.Cyan);

        terminal.attachedSwitch = Switches.Make(place, default, new Vector3(0.74f, 0.5f, 0.3f), [terminal.Object]).Object;
        terminal.onWin = targets;
        return terminal;
    }

    private static AudioClip Load(string name) => AudioClip.Load($"Sounds/Tune/{name}.ogg");
}
