namespace Velorn.Templates;

/// <summary>Mirrors for the beams: on stands, where a button turns them, and one that can be carried. Both their sides are the same.</summary>
public static partial class LightBeams
{
    /// <summary>The mirror that can be carried.</summary>
    public const float HandMirrorWidth = 0.7f, HandMirrorTall = 1;

    private const float Thickness = 0.04f, StandWidth = 0.3f;

    private static readonly Material silver = new("Mirror") { Colour = Palette.Hex("E8ECEE"), Metal = 1, Smoothness = 1, HasHighlights = false };

    /// <summary>In the hands it must not hide the way.</summary>
    private static readonly Material heldGlass = new("Held mirror") { Shading = Shading.Glass, Colour = Palette.Hex("D4DEE6").WithAlpha(0.42f), Smoothness = 0.97f };

    private static readonly AudioClip turn = Sound("MirrorTurn");

    /// <summary>
    /// A mirror on a stand. It stands like "/" or "\" on the plan (x to the right, z up), and its button turns it to the other
    /// position. The button is usable while the beam lights no receiver.
    /// </summary>
    /// <param name="buttonYaw">The direction that the button faces.</param>
    public static LightMirrorController Mirror(this LightLaserController lamp, SceneObject parent, Vector3 at, bool rises, float buttonYaw = 180)
    {
        var (mirror, button) = Mirror(parent, at, rises, buttonYaw);
        lamp.makeUsableOnActivate.Add(button);
        return mirror;
    }

    /// <summary>The same for one that can always be turned.</summary>
    public static (LightMirrorController Mirror, InterrupteurController Button) Mirror(SceneObject parent, Vector3 at, bool rises, float buttonYaw)
    {
        const float Tall = 0.92f, Side = 0.68f;
        var stand = Stand(parent, at, Tall, buttonYaw);
        stand.Detail("Collar", Forms.Ring(0.12f, 0.2f, 0.04f, 36), Palette.Brass, new Vector3(0, Tall + 0.02f, 0));

        var mirror = new SceneObject("Mirror", parent) { LocalPosition = at + new Vector3(0, Height, 0), LocalAngles = new Vector3(0, rises ? 135 : 45, 0), Tag = "LightMirror", Layer = GameLayers.Glass };
        mirror.Moving("Glass", Shapes.Box(Side, Side, Thickness), silver);
        AddGleams(mirror, new(Side), Thickness, 0);
        foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
        {
            mirror.Moving("Frame", Shapes.BevelledBox(Side + 0.08f, 0.04f, 0.07f, 0.01f), Palette.Brass, new Vector3(0, edge * (Side / 2 + 0.02f), 0));
            mirror.Moving("Frame", Shapes.BevelledBox(0.04f, Side, 0.07f, 0.01f), Palette.Brass, new Vector3(edge * (Side / 2 + 0.02f), 0, 0));
        }
        mirror.Moving("Axle", Shapes.Cylinder(0.05f, Height - Side / 2 - Tall, 20), Palette.Steel, new Vector3(0, -(Height + Side / 2 - Tall) / 2, 0));
        // No shadow, because the mirror is wider than its stand.
        mirror.CastNoShadows();
        mirror.Add<BoxCollider>(glass => glass.Size = new Vector3(Side, Side, Thickness));
        var turning = mirror.Add<LightMirrorController>();
        return (turning, TurningButton(stand, turning));
    }

    /// <summary>Only what a mirror stands on.</summary>
    internal static SceneObject Stand(SceneObject parent, Vector3 at, float tall, float buttonYaw)
    {
        // This name gives the button the prompt for turning.
        var stand = parent.Group("LightMirrors", at, buttonYaw);
        stand.Block("Stand", new(-StandWidth, 0, -StandWidth), new(StandWidth, tall, StandWidth), Palette.Casing, 0.03f);
        return stand;
    }

    /// <summary>Looking at the mirror or its stand is enough to use it, from all sides.</summary>
    internal static InterrupteurController TurningButton(SceneObject stand, LightMirrorController mirror)
    {
        mirror.m_audioSource = mirror.Object.Group("Turning").Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 16));
        mirror.rotateSounds = [turn];
        // Its words must not hide where the mirror looks.
        var button = Switches.Button(stand, new Vector3(0, 0.6f, StandWidth), 0, mirror.Object).WithWordsAbove();
        // Neither position is "on": its ring only tells that it can be turned, and the light itself whether it stands right.
        (button.delayBetween, button.onColor) = (1, InterrupteurController.ColorType.CYAN);
        Switches.Reach(button, new Vector3(0, 0.32f, -StandWidth), new Vector3(0.8f, 1.7f, 1.2f));
        return button;
    }

    /// <summary>What it mirrors is often a plain wall, and it would look like a board.</summary>
    private static void AddGleams(SceneObject mirror, Vector2 size, float thick, float yaw)
    {
        foreach (var turned in (ReadOnlySpan<float>)[yaw, yaw + 180])
            Windows.Gleams(mirror, Vector3.Transform(new Vector3(0, 0, -thick / 2 - 0.003f), Angles.FromEuler(0, turned, 0)), size, turned);
    }

    /// <summary>A mirror that can be carried and then reflects light where the player turns it.</summary>
    public static BlocScript HandMirror(SceneObject parent, Vector3 at, float yaw = 0)
    {
        const float Width = HandMirrorWidth, Tall = HandMirrorTall, Foot = 0.3f;
        var mirror = new SceneObject("Hand mirror", parent) { LocalPosition = at + new Vector3(0, Tall / 2, 0), LocalAngles = new Vector3(0, yaw, 0), Layer = GameLayers.Glass };
        var figure = mirror.Group("Figure");
        // A carried thing's x axis points to the player, so the glass faces along x.
        var glass = figure.Moving("Glass", Shapes.Box(Thickness, Tall - 0.12f, Width - 0.1f), silver).Get<MeshRenderer>()!;
        var gleams = figure.Group("Gleams");
        AddGleams(gleams, new(Width - 0.1f), Thickness, 90);
        foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
        {
            figure.Moving("Frame", Shapes.BevelledBox(0.07f, 0.06f, Width, 0.015f), Palette.Brass, new Vector3(0, edge * (Tall / 2 - 0.03f), 0));
            figure.Moving("Frame", Shapes.BevelledBox(0.07f, Tall, 0.06f, 0.015f), Palette.Brass, new Vector3(0, 0, edge * (Width / 2 - 0.03f)));
            figure.Moving("Foot", Shapes.BevelledBox(Foot, 0.04f, 0.08f, 0.015f), Palette.Casing, new Vector3(0, 0.02f - Tall / 2, edge * (Width / 2 - 0.05f)));
        }
        mirror.Add<LightMirrorController>();
        // Aiming near it is enough to pick it up.
        var near = mirror.Group("Near");
        near.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(Foot, Tall, Width) + new Vector3(0.5f), true));
        return Cubes.Carried(mirror, new Vector3(Foot, Tall, Width), 12, 6, made =>
        {
            made.isMirror = true;
            // Through the clear glass one would see those of both sides.
            made.moreDisableWhenInHands = [near, gleams];
            (made.mirrorFigure, made.mirrorMesh, made.mirrorMat, made.mirrorTransparentMat) = (figure, glass, silver, heldGlass.Copy());
            (made.defaultMirrorColor, made.redMirrorColor) = (heldGlass.Colour, Palette.Hex("E08A78").WithAlpha(0.4f));
        });
    }

    /// <summary>
    /// The round plate that the feet of a hand mirror stand on, its top at the origin: one sees where it belongs, and where one was.
    /// </summary>
    internal static SceneObject Turntable(SceneObject parent, Vector3 at = default)
    {
        var plate = parent.Group("Turntable", at);
        plate.Moving("Plate", Forms.Disc(0.36f, 0.03f, 48), Palette.Casing);
        plate.Moving("Rim", Forms.Ring(0.345f, 0.37f, 0.034f), Palette.Brass, new(0, -0.015f, 0));
        plate.Moving("Pin", Forms.Disc(0.05f, 0.006f, 24), Palette.Brass, new(0, 0.003f, 0));
        plate.CastNoShadows();
        return plate;
    }
}
