namespace Velorn.Engine.Interface;

/// <summary>
/// The backgrounds of pages and buttons. All have a large radius at the lower right corner and small ones at the
/// others.
/// </summary>
internal static class Plates
{
    private const float Corner = 6;

    public static void AddTo(Action<string, Drawing> add)
    {
        add("Button", new Drawing(0, Button));
        add("Card", new Drawing(0, Card));
        add("Notice", new Drawing(0, Notice));
        add("RoundButton", new Drawing(1, RoundButton));
        add("Crosshair", new Drawing(1, Crosshair));
        add("Field", new Drawing(0, Field));
        add("Track", new Drawing(0, Track, FillsWhole: true));
        add("Thumb", new Drawing(1, Thumb));
        add("Switch", new Drawing(1.8f, Switch));
        add("SwitchOn", new Drawing(1.8f, SwitchOn));
        add("Square", new Drawing(0, (painter, look) => painter.Fill(look.Area, look.Colour)));
        add("Circle", new Drawing(1, (painter, look) => painter.Circle(look.Centre, look.Width / 2, look.Colour)));
        add("Ring", new Drawing(1, (painter, look) =>
            painter.Ring(look.Centre, look.Width / 2, MathF.Max(2, look.Width * 0.08f), look.Colour)));
        add("Star", new Drawing(1, Lodestar));
    }

    /// <summary>The radii of a plate of that height: top left, top right, bottom right, bottom left.</summary>
    private static Vector4 Corners(float height) => new(Corner, Corner, Math.Clamp(height * 0.36f, Corner, 44), Corner);

    private static void Button(Painter painter, DrawingLook look)
    {
        var corners = Corners(look.Height);
        if (look.Highlight > 0)
            painter.Glow(look.Area, corners.Z, 26, Theme.Amber.WithAlpha(0.45f * look.Highlight * look.Colour.A));
        painter.Fill(look.Area, corners, look.Colour);
        // Light falls on the upper edge.
        painter.Fill(new Rect(Corner, 0, look.Width - 2 * Corner, 1.5f), Theme.Bone.WithAlpha((0.12f + 0.3f * look.Highlight) * look.Colour.A));
    }

    private static void Track(Painter painter, DrawingLook look) =>
        painter.Fill(look.Area, MathF.Min(look.Width, look.Height) / 2, look.Colour);

    /// <summary>Large surfaces get a base line with a gap.</summary>
    private static void Card(Painter painter, DrawingLook look)
    {
        const float Gap = 5;
        const float Plinth = 4;
        var body = look.Area with { Height = look.Height - Gap - Plinth };
        var corners = Corners(look.Height);
        painter.Fill(body, corners, look.Colour);
        painter.Fill(new Rect(0, look.Height - Plinth, look.Width - corners.Z, Plinth),
            Plinth / 2, Theme.Line.WithAlpha(0.8f * look.Colour.A));
    }

    /// <summary>A dark plate, slightly tinted with its colour, which also shows in the line below.</summary>
    private static void Notice(Painter painter, DrawingLook look)
    {
        const float Line = 4;
        var corners = Corners(look.Height);
        painter.Fill(look.Area, corners, Theme.Ink.WithAlpha(0.78f * look.Colour.A));
        painter.Fill(look.Area, corners, look.Colour.WithAlpha(0.1f * look.Colour.A));
        painter.Fill(new Rect(0, look.Height - Line, look.Width - corners.Z, Line), Line / 2, look.Colour);
    }

    /// <summary>Transparent, for touch buttons.</summary>
    private static void RoundButton(Painter painter, DrawingLook look)
    {
        var radius = look.Width / 2;
        painter.Circle(look.Centre, radius, Theme.Ink.WithAlpha(0.45f * look.Colour.A));
        painter.Ring(look.Centre, radius, 3, look.Colour.WithAlpha(0.55f * look.Colour.A));
    }

    /// <summary>Visible on white and black.</summary>
    private static void Crosshair(Painter painter, DrawingLook look)
    {
        painter.Circle(look.Centre, look.Width / 2, Theme.Ink.WithAlpha(0.45f * look.Colour.A));
        painter.Circle(look.Centre, look.Width * 0.28f, look.Colour);
    }

    private static void Field(Painter painter, DrawingLook look)
    {
        var corners = Corners(look.Height);
        painter.Fill(look.Area, corners, look.Colour);
        painter.Outline(look.Area, corners, 2 + look.Highlight,
            Colour.Lerp(Theme.Line, Theme.Amber, look.Highlight).WithAlpha(look.Colour.A));
    }

    /// <summary>A small sun within its ring.</summary>
    private static void Thumb(Painter painter, DrawingLook look)
    {
        var radius = look.Width / 2;
        var colour = Colour.Lerp(look.Colour, Theme.Amber.WithAlpha(look.Colour.A), look.Highlight);
        if (look.Highlight > 0)
            painter.Glow(look.Area, radius, 18, colour.WithAlpha(0.5f * look.Highlight * colour.A));
        painter.Circle(look.Centre, radius, Theme.Ink);
        painter.Ring(look.Centre, radius, radius * 0.16f, colour);
        painter.Circle(look.Centre, radius * 0.55f, colour);
    }

    private static void Switch(Painter painter, DrawingLook look)
    {
        var radius = look.Height / 2;
        painter.Fill(look.Area, radius, Theme.Ink.WithAlpha(0.85f * look.Colour.A));
        painter.Outline(look.Area, radius, 2.5f, look.Colour);
        painter.Ring(new Vector2(radius, radius), radius * 0.55f, 3, look.Colour);
    }

    private static void SwitchOn(Painter painter, DrawingLook look)
    {
        var radius = look.Height / 2;
        painter.Fill(look.Area, radius, look.Colour);
        painter.Circle(new Vector2(look.Width - radius, radius), radius * 0.62f, Theme.Ink.WithAlpha(look.Colour.A));
    }

    /// <summary>A sphere with three rings, each open at another place.</summary>
    private static void Lodestar(Painter painter, DrawingLook look)
    {
        var radius = look.Width / 2;
        var line = MathF.Max(1.5f, radius * 0.05f);
        painter.Circle(look.Centre, radius * 0.3f, look.Colour);
        painter.Arc(look.Centre, radius * 0.52f, line, 20, 290, look.Colour);
        painter.Arc(look.Centre, radius * 0.75f, line, 150, 300, look.Colour);
        painter.Arc(look.Centre, radius, line, 265, 310, look.Colour);
    }
}
