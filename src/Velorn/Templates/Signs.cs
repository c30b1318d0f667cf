namespace Velorn.Templates;

/// <summary>Signs on walls and floors, mostly without text.</summary>
public static class Signs
{
    /// <summary>
    /// A scratch, with nothing on both sides of it. As a texture it grows faint with the distance; as a shape it would fall apart
    /// into crumbs.
    /// </summary>
    private static readonly Material scratch = new("Scratch")
    {
        Shading = Shading.Glass, Colour = Palette.Bone.Colour, Smoothness = 0, HasHighlights = false, HasReflections = false, Texture = Scratch(), TextureScale = new(1 / ScratchWidth, 1),
    };

    private const float ScratchWidth = 0.036f;

    /// <summary>
    /// A room's name on a plate. Players who have seen an ending read another text, with "_SecondRun" in
    /// its key.
    /// </summary>
    public static SceneObject RoomName(SceneObject parent, Vector3 at, float yaw, string key)
    {
        const float Width = 0.86f, Height = 0.3f, Units = 1000;
        var sign = parent.Group("Room name", at, yaw);
        sign.Detail("Plate", Shapes.BevelledBox(Width, Height, 0.016f, 0.006f), Palette.Casing, new Vector3(0, 0, 0.008f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            sign.Detail("Rail", Shapes.BevelledBox(Width + 0.02f, 0.012f, 0.024f, 0.004f), Palette.Brass, new Vector3(0, side * Height / 2, 0.012f));
        var page = new SceneObject("Page", sign) { LocalPosition = new Vector3(0, 0, 0.0185f), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(1 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height) = (Width * Units, Height * Units));
        var words = page.AddLabel("Text", "", new Vector2(Width - 0.08f, Height - 0.04f) * Units);
        // Longer texts shrink to the plate.
        words.FontSize = 100;
        words.Object.Add<LocalisedLabel>(label => label.Key = key);
        words.Object.Add<RoomSignController>();
        return sign;
    }

    /// <summary>A room's number as vertical bars.</summary>
    public static SceneObject RoomMark(SceneObject parent, Vector3 at, float yaw, int number)
    {
        var sign = parent.Group("Room mark", at, yaw);
        sign.Detail("Plate", Shapes.BevelledBox(0.46f, 0.46f, 0.03f, 0.01f), Palette.Casing, new Vector3(0, 0, 0.015f));
        for (var i = 0; i < number; i++)
            sign.Detail("Bar", Shapes.Box(0.035f, 0.26f, 0.012f), Palette.CoolLamp, new Vector3((i - (number - 1) / 2f) * 0.08f, 0, 0.035f));
        return sign;
    }

    /// <summary>On the floor: here one stands, and looks along the yaw.</summary>
    public static SceneObject Footprints(SceneObject parent, Vector3 at, float yaw, Material material)
    {
        var feet = parent.Group("Footprints", at, yaw);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            feet.Fine("Sole", Forms.Disc(0.075f, 0.006f, 24), [material], new(side * 0.13f, 0.003f, 0.09f)).LocalScale = new(1, 1, 1.5f);
            feet.Fine("Heel", Forms.Disc(0.055f, 0.006f, 20), [material], new(side * 0.12f, 0.003f, -0.11f));
        }
        return feet;
    }

    /// <summary>Counted days, scratched into a wall in groups of five.</summary>
    /// <param name="from">The first day to show, so that later days can be a separate object.</param>
    public static SceneObject Tally(SceneObject parent, Vector3 at, float yaw, int days, int from = 0, int columns = 6)
    {
        var build = new MeshBuilder();
        for (var day = from; day < days; day++)
        {
            int bundle = day / 5, stroke = day % 5;
            // Whoever reads it has the x axis to his left.
            var corner = new Vector3((columns - 1 - bundle % columns) * 0.26f, -(bundle / columns) * 0.26f, 0.004f);
            var lean = TileNoise.Hash(day, 1) * 0.02f - 0.01f;
            var (top, bottom) = stroke < 4
                ? (new Vector3((3 - stroke) * 0.04f + lean, 0.16f, 0), new Vector3((3 - stroke) * 0.04f - lean, lean, 0))
                : (new Vector3(-0.03f, 0.03f, 0), new Vector3(0.15f, 0.13f, 0));
            var across = ScratchWidth * (stroke < 4 ? -Vector3.UnitX : Vector3.Normalize(new(-0.004f, 0.008f, 0)));
            build.Rectangle(corner + (stroke < 4 ? top : bottom) - across / 2, across, (bottom - top) * (stroke < 4 ? 1 : -1));
        }
        return parent.Fine("Tally", build.Build("Tally", isMeasured: false), [scratch], at, new Vector3(0, yaw, 0));
    }

    private static Texture Scratch()
    {
        const int Width = 32, Height = 4;
        var pixels = new byte[Width * Height * 4];
        Array.Fill(pixels, (byte)255);
        for (var i = 0; i < Width * Height; i++)
            pixels[i * 4 + 3] = i % Width is >= 11 and < 21 ? (byte)255 : (byte)0;
        return new Texture(Width, Height, pixels) { Name = "Scratch", Wrap = TextureWrap.Clamp };
    }
}
