namespace Velorn.Scenes.Level4;

/// <summary>Windows in the aviary's wall, each with a small model of one of the chapter's rooms, seen on the way up.</summary>
internal static class LitWindow
{
    public const int Count = 5;

    public const float Width = 2.3f, Height = 2;

    private const float First = 4, Step = 4.9f, Depth = 1.7f;

    public static float YawOf(int window) => (window + 1) * 60;

    /// <summary>The height of a window's middle.</summary>
    public static float Middle(int window) => First + window * Step + Height / 2;

    /// <summary>The height of the window on one of the twelve sides; null for those without.</summary>
    public static float? At(int side) => side is > 0 and <= 2 * Count && side % 2 == 0 ? First + (side / 2 - 1) * Step : null;

    /// <param name="middle">Of the shaft, at the height of the sill.</param>
    public static void Build(SceneObject room, Vector3 middle, float away, float yaw, int number)
    {
        const int Columns = 4, Rows = 3;
        const float T = Wall.Thickness, Half = Width / 2;
        var box = room.Group("Lit window " + number, middle + Vector3.Transform(new(0, 0, away), Angles.FromEuler(0, yaw, 0)), yaw);
        var inside = new MeshBuilder();
        inside.Rectangle(new(-Half, Height, Depth), new(Width, 0, 0), new(0, -Height, 0));
        inside.Rectangle(new(-Half, Height, T), new(0, 0, Depth - T), new(0, -Height, 0));
        inside.Rectangle(new(Half, Height, Depth), new(0, 0, T - Depth), new(0, -Height, 0));
        inside.Rectangle(new(-Half, Height, T), new(Width, 0, 0), new(0, 0, Depth - T));
        inside.NextPart().Rectangle(new(-Half, 0, Depth), new(Width, 0, 0), new(0, 0, T - Depth));
        box.Detail("Little room", inside.Build("Little room"), [Memory.Paper, Memory.Boards]);
        // The player can't land on a sill.
        box.Barrier("Pane", new(-Half, 0, 0), new(Half, Height, 0.1f));
        box.Fine("Glass", Shapes.Panel(Width, Height), [Palette.Glass], new(0, Height / 2, 0.06f));
        // Panes too small for anybody: who flies here must not take it for a way in.
        for (var i = 0; i <= Columns; i++)
            box.Fine("Bar", Shapes.Box(i is > 0 and < Columns ? 0.04f : 0.1f, Height, 0.06f), [Natural.DarkWood], new((i / (float)Columns - 0.5f) * Width, Height / 2, 0.02f));
        for (var i = 0; i <= Rows; i++)
            box.Fine("Bar", Shapes.Box(Width + 0.1f, i is > 0 and < Rows ? 0.04f : 0.1f, 0.06f), [Natural.DarkWood], new(0, i / (float)Rows * Height, 0.02f));
        // In front of what is shown, which would be dark from here otherwise.
        box.Shine(new(0, Height - 0.3f, 0.4f), Palette.AmberLight, 3, 3.6f, 0.15f);
        box.Shine(new(0, Height / 2, -0.5f), Palette.AmberLight, 0.9f, 4.5f, 0.6f);
        Furnish(box.Group("What is left of it", new(0, 0, 1)), number);
    }

    private static void Furnish(SceneObject place, int number)
    {
        switch (number)
        {
            case 1:
                WaitingRoom(place);
                break;
            case 2:
                Train(place);
                break;
            case 3:
                Horses.Figure(place, new(-0.1f, 0, 0.1f), -70, 1.95f);
                place.Detail("Ring", Forms.Ring(0.86f, 0.95f, 0.04f, 40), Palette.Brass, new(0, 0.03f, 0));
                break;
            case 4:
                Attic(place);
                break;
            default:
                Mirror(place);
                break;
        }
    }

    /// <summary>Two pairs of shoes that do not reach the floor, under a clock.</summary>
    private static void WaitingRoom(SceneObject place)
    {
        place.Detail("Seat", Shapes.BevelledBox(1.7f, 0.07f, 0.4f, 0.02f), Natural.Wood, new(0, 0.6f, 0.3f));
        place.Detail("Back", Shapes.BevelledBox(1.7f, 0.5f, 0.06f, 0.02f), Natural.Wood, new(0, 0.92f, 0.5f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            place.Detail("Leg", Shapes.BevelledBox(0.07f, 0.57f, 0.34f, 0.01f), Natural.DarkWood, new(side * 0.74f, 0.285f, 0.3f));
            // One pair of shoes is larger.
            var size = side < 0 ? 1 : 0.7f;
            foreach (var foot in (ReadOnlySpan<float>)[-0.07f, 0.07f])
                place.Fine("Shoe", Shapes.BevelledBox(0.07f * size, 0.06f * size, 0.17f * size, 0.02f), [Palette.Blanket], new(side * 0.2f + foot * size, 0.66f, 0.17f));
        }
        place.Detail("Clock", Forms.Disc(0.17f, 0.04f, 32), Palette.Bone, new(0.62f, 1.55f, 0.62f), new(-90, 0, 0));
    }

    private static void Train(SceneObject place)
    {
        place.Detail("Car", Shapes.BevelledBox(1.8f, 0.62f, 0.5f, 0.08f), Carriage.Paint, new(0.1f, 0.52f, 0.2f));
        for (var i = 0; i < 5; i++)
            place.Detail("Pane", Shapes.Box(0.22f, 0.24f, 0.01f), Palette.SoftAmber, new(-0.58f + i * 0.34f, 0.6f, -0.055f));
        foreach (var x in (ReadOnlySpan<float>)[-0.5f, -0.2f, 0.4f, 0.7f])
            place.Detail("Wheel", Shapes.Cylinder(0.1f, 0.05f, 20), Palette.Casing, new(x, 0.13f, -0.02f), new(90, 0, 0));
        place.Fine("Rail", Shapes.Box(Width, 0.03f, 0.03f), [Palette.Steel], new(0, 0.02f, -0.02f));
    }

    /// <summary>Something under a sheet, beside a trunk.</summary>
    private static void Attic(SceneObject place)
    {
        place.Detail("Sheet", Forms.Turned("Small sheet", 9, new(0.001f, 1.1f), new(0.16f, 1.08f), new(0.21f, 0.66f), new(0.34f, 0.6f), new(0.42f, 0), new(0.001f, 0)), Palette.Cloth, new(-0.25f, 0, 0.2f));
        place.Detail("Trunk", Shapes.BevelledBox(0.6f, 0.36f, 0.36f, 0.03f), Natural.Wood, new(0.62f, 0.18f, 0.25f), new(0, 14, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            place.Detail("Rafter", Shapes.BevelledBox(0.1f, 1.5f, 0.12f, 0.02f), Natural.DarkWood, new(side * 0.85f, 1.55f, 0.45f), new(0, 0, side * 50));
    }

    /// <summary>An old mirror.</summary>
    private static void Mirror(SceneObject place)
    {
        place.Detail("Frame", Shapes.BevelledBox(0.82f, 1.5f, 0.07f, 0.03f), Palette.Brass, new(0, 0.85f, 0.3f), new(-6, 0, 0));
        place.Detail("Glass", Shapes.Box(0.68f, 1.36f, 0.02f), new Material("Old mirror") { Colour = Palette.Hex("AEB8C4"), Metal = 1, Smoothness = 0.96f, HasHighlights = false }, new(0, 0.855f, 0.262f), new(-6, 0, 0));
        place.Detail("Light", Shapes.Cylinder(0.008f, 1.2f, 8), Palette.Green, new(-0.56f, 0.95f, 0.1f), new(0, 30, 90));
    }
}
