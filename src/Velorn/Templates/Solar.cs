namespace Velorn.Templates;

/// <summary>Solar panels: dark with a brass rim, and with green lines while they are lit. Nothing on them is cyan, or players would shoot at them.</summary>
public static class Solar
{
    private const float Width = 1.7f, Length = 1.1f, Tilt = 24;

    private static readonly Material cells = Surfaces.Panels.Dress(new Material("Solar cells") { Colour = Palette.Hex("16303C"), Smoothness = 0.92f, Metal = 0.6f }, 0.28f);
    private static readonly Mesh panel = Cells();

    /// <summary>On its stand at that place on the floor, tilted towards its heading.</summary>
    public static SolarPanel Panel(SceneObject parent, Vector3 at, float yaw = 0)
    {
        var place = parent.Group("Solar panel", at, yaw);
        place.Detail("Foot", Forms.Disc(0.36f, 0.05f, 28), Palette.Casing, new Vector3(0, 0.05f, 0));
        place.Detail("Post", Shapes.BevelledBox(0.14f, 0.7f, 0.14f, 0.03f), Palette.Casing, new Vector3(0, 0.38f, 0));
        var board = new SceneObject("Board", place) { LocalPosition = new Vector3(0, 0.8f, 0), LocalAngles = new Vector3(Tilt, 0, 0) };
        board.Detail("Back", Shapes.BevelledBox(Width + 0.08f, 0.05f, Length + 0.08f, 0.015f), Palette.Brass, new Vector3(0, -0.035f, 0));
        var look = board.Moving("Cells", panel, [cells, Palette.Brass, Palette.Casing]).Get<MeshRenderer>()!;
        place.Barrier("Stand", new Vector3(-Width / 2, 0, -Length / 2), new Vector3(Width / 2, 1, Length / 2));
        return place.Add<SolarPanel>(made =>
        {
            made.m_meshRenderer = look;
            (made.offMaterials, made.onMaterials) = ([cells, Palette.Brass, Palette.Casing], [cells, Palette.Green, Palette.Green]);
            made.unusableMaterials = [cells, Palette.Casing, Palette.Casing];
        });
    }

    /// <summary>The panel is lit while the shutter above it is open.</summary>
    public static SolarPanel LitThrough(this SolarPanel panel, PorteScript shutter)
    {
        shutter.m_onOpen.Add(panel, nameof(SolarPanel.OnHitByLight));
        shutter.m_onClose.Add(panel, nameof(SolarPanel.OnInDarkness));
        return panel;
    }

    /// <summary>A group. Its <c>onAllOn</c> is fired once, when all were lit for a moment.</summary>
    public static SolarPanelGroupController Together(SceneObject parent, params SolarPanel[] panels) =>
        parent.Group("Solar panels").Add<SolarPanelGroupController>(group => group.panels = panels);

    /// <summary>The cells, the light around them, and lines between them that only glow under light.</summary>
    private static Mesh Cells()
    {
        const float Rim = 0.035f;
        var build = new MeshBuilder().Add(Shapes.Box(Width, 0.02f, Length), default).NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Box(new Vector3(0, 0.006f, side * (Length - Rim) / 2), new Vector3(Width, 0.014f, Rim));
            build.Box(new Vector3(side * (Width - Rim) / 2, 0.006f, 0), new Vector3(Rim, 0.014f, Length));
        }
        build.NextPart();
        for (var i = 1; i < 6; i++)
            build.Box(new Vector3((i / 6f - 0.5f) * Width, 0.006f, 0), new Vector3(0.014f, 0.012f, Length - 0.14f));
        return build.Build("Solar cells", isMeasured: false);
    }
}
