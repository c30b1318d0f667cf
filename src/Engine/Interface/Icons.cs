/*
 * Builds the named signs that AddTo hands to the callback it is given. Most are plain geometry in
 * fractions of the icon's size, with y growing downwards, turned into pixels only when the sign is
 * painted, so one definition serves different sizes. Signs made of a single stroke or a single
 * filled outline come from Lines and Shape, which wrap their points in a Drawing; the others have
 * a paint method of their own. Colour and size come from the DrawingLook passed at each painting,
 * and nothing is kept between paintings.
 */
namespace Velorn.Engine.Interface;

/// <summary>Small signs in line with the text.</summary>
internal static class Icons
{
    public static void AddTo(Action<string, Drawing> add)
    {
        add("Check", Lines(0.14f, new(0.18f, 0.54f), new(0.41f, 0.76f), new(0.84f, 0.26f)));
        add("Cross", new Drawing(1, Cross));
        add("Erase", new Drawing(1.2f, Erase));
        // The chevrons are one shape mirrored or turned: x = 0.34 at the left tip becomes 1 - 0.34
        // = 0.66 at the right one, and up and down swap x and y. Change the four together to keep
        // them matching.
        add("ChevronLeft", Lines(0.12f, new(0.62f, 0.2f), new(0.34f, 0.5f), new(0.62f, 0.8f)));
        add("ChevronRight", Lines(0.12f, new(0.38f, 0.2f), new(0.66f, 0.5f), new(0.38f, 0.8f)));
        add("ChevronUp", Lines(0.12f, new(0.2f, 0.62f), new(0.5f, 0.34f), new(0.8f, 0.62f)));
        add("ChevronDown", Lines(0.12f, new(0.2f, 0.38f), new(0.5f, 0.66f), new(0.8f, 0.38f)));
        add("Tap", new Drawing(1, Tap));
        add("Health", new Drawing(1, Health));
        add("Fuel", new Drawing(1, Fuel));
        add("Taser", Shape(new(0.6f, 0.06f), new(0.2f, 0.56f), new(0.46f, 0.56f), new(0.38f, 0.94f), new(0.8f, 0.4f), new(0.53f, 0.4f)));
        // One unbroken outline of 24 corners: down the right side, up and over the notch at the
        // bottom whose peak is (0.5, 0.56), then up the left side. The order matters, since the
        // edges follow it.
        add("Flame", Shape(
            new(0.54f, 0.04f), new(0.6f, 0.18f), new(0.7f, 0.32f), new(0.8f, 0.46f), new(0.84f, 0.62f), new(0.8f, 0.78f), new(0.68f, 0.91f),
            new(0.56f, 0.96f), new(0.62f, 0.86f), new(0.62f, 0.76f), new(0.56f, 0.66f), new(0.5f, 0.56f), new(0.44f, 0.66f), new(0.38f, 0.76f),
            new(0.38f, 0.86f), new(0.44f, 0.96f), new(0.32f, 0.91f), new(0.2f, 0.78f), new(0.16f, 0.62f), new(0.2f, 0.46f), new(0.28f, 0.34f),
            new(0.34f, 0.46f), new(0.42f, 0.36f), new(0.5f, 0.2f)));
        add("Lock", new Drawing(1, Lock));
        add("Power", new Drawing(1, Power));
        add("Play", Shape(new(0.26f, 0.12f), new(0.26f, 0.88f), new(0.88f, 0.5f)));
        add("Pause", new Drawing(1, Pause));
        // A letter instead of geometry, so it is placed by look.Area and sized by look.Height.
        add("Hint", new Drawing(1, (painter, look) => painter.Text(look.Area, "?", look.Height, look.Colour, Theme.DisplayFont)));
    }

    /// <summary>
    /// Both coordinates are multiplied by the width, which keeps proportions. The stack buffer is
    /// filled anew at each painting and takes 8 bytes a corner, 192 for the flame, so corner lists
    /// should stay short.
    /// </summary>
    private static Drawing Shape(params Vector2[] corners) => new(1, (painter, look) =>
    {
        Span<Vector2> placed = stackalloc Vector2[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            placed[i] = corners[i] * look.Width;
        painter.Polygon(placed, look.Colour);
    });

    private static void Cross(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        painter.Polyline([new Vector2(0.24f) * unit, new Vector2(0.76f) * unit], 0.14f * unit, look.Colour);
        painter.Polyline([new Vector2(0.76f, 0.24f) * unit, new Vector2(0.24f, 0.76f) * unit], 0.14f * unit, look.Colour);
    }

    /// <summary>A plate that points back, and what it takes away.</summary>
    private static void Erase(Painter painter, DrawingLook look)
    {
        // Measured by height, unlike its neighbours, because it is wider than high: the plate runs
        // from 0.08 to 1.12 heights, centred on 0.6, half of the 1.2 given in AddTo.
        var unit = look.Height;
        var line = 0.09f * unit;
        painter.Polyline([new Vector2(0.08f, 0.5f) * unit, new Vector2(0.4f, 0.16f) * unit, new Vector2(1.12f, 0.16f) * unit,
            new Vector2(1.12f, 0.84f) * unit, new Vector2(0.4f, 0.84f) * unit], line, look.Colour, close: true);
        painter.Polyline([new Vector2(0.58f, 0.36f) * unit, new Vector2(0.86f, 0.64f) * unit], line, look.Colour);
        painter.Polyline([new Vector2(0.86f, 0.36f) * unit, new Vector2(0.58f, 0.64f) * unit], line, look.Colour);
    }

    private static void Power(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        // The arc starts at -55 degrees and sweeps 290 to 235, which leaves a gap of 70 degrees
        // centred on the top, where the bar stands.
        painter.Arc(new Vector2(0.5f, 0.54f) * unit, 0.38f * unit, 0.1f * unit, -55, 290, look.Colour);
        painter.Fill(new Rect(0.45f * unit, 0.06f * unit, 0.1f * unit, 0.44f * unit), 0.04f * unit, look.Colour);
    }

    private static void Health(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        painter.Fill(new Rect(0.38f * unit, 0.14f * unit, 0.24f * unit, 0.72f * unit), 0.06f * unit, look.Colour);
        painter.Fill(new Rect(0.14f * unit, 0.38f * unit, 0.72f * unit, 0.24f * unit), 0.06f * unit, look.Colour);
    }

    /// <summary>Two nozzles, and what comes out of them.</summary>
    private static void Fuel(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        // Runs twice, for x = 0.2 and 0.54; the next value, 0.88, is well past the limit, so
        // rounding can't add a turn. The nozzles span 0.2 to 0.46 and 0.54 to 0.8, even about the
        // middle.
        for (var x = 0.2f; x < 0.6f; x += 0.34f)
        {
            painter.Fill(new Rect(x * unit, 0.1f * unit, 0.26f * unit, 0.4f * unit), 0.07f * unit, look.Colour);
            painter.Polygon([new Vector2(x + 0.03f, 0.58f) * unit, new Vector2(x + 0.23f, 0.58f) * unit, new Vector2(x + 0.13f, 0.94f) * unit], look.Colour);
        }
    }

    private static void Lock(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        painter.Arc(new Vector2(0.5f, 0.4f) * unit, 0.2f * unit, 0.1f * unit, 180, 180, look.Colour);
        painter.Fill(new Rect(0.2f * unit, 0.42f * unit, 0.6f * unit, 0.46f * unit), 0.08f * unit, look.Colour);
    }

    private static void Pause(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        painter.Fill(new Rect(0.22f * unit, 0.14f * unit, 0.2f * unit, 0.72f * unit), 0.05f * unit, look.Colour);
        painter.Fill(new Rect(0.58f * unit, 0.14f * unit, 0.2f * unit, 0.72f * unit), 0.05f * unit, look.Colour);
    }

    /// <summary>
    /// Open stroke through the points, its thickness scaled along with them: at a width of 50, a
    /// thickness of 0.14 gives 7 pixels and the point (0.18, 0.54) lands on (9, 27).
    /// </summary>
    private static Drawing Lines(float thickness, params Vector2[] points) => new(1, (painter, look) =>
    {
        Span<Vector2> placed = stackalloc Vector2[points.Length];
        for (var i = 0; i < points.Length; i++)
            placed[i] = points[i] * look.Width;
        painter.Polyline(placed, thickness * look.Width, look.Colour);
    });

    /// <summary>A fingertip and the rings it makes.</summary>
    internal static void Tap(Painter painter, DrawingLook look)
    {
        var unit = look.Width;
        var tip = new Vector2(0.5f, 0.38f) * unit;
        // Both rings are open below, evenly about the vertical: 155 + 230 ends at 25 degrees, 165
        // + 210 at 15. The finger passes through that gap.
        painter.Arc(tip, 0.34f * unit, 0.06f * unit, 155, 230, look.Colour);
        painter.Arc(tip, 0.21f * unit, 0.06f * unit, 165, 210, look.Colour);
        // The corner radius is half the bar's width, which makes the fingertip round.
        painter.Fill(new Rect(0.4f * unit, 0.3f * unit, 0.2f * unit, 0.62f * unit), 0.1f * unit, look.Colour);
    }
}
