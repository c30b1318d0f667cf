namespace Velorn.Engine.Interface;

/// <summary>Small signs in line with the text.</summary>
internal static class Icons
{
    public static void AddTo(Action<string, Drawing> add)
    {
        add("Check", Lines(0.14f, new(0.18f, 0.54f), new(0.41f, 0.76f), new(0.84f, 0.26f)));
        add("ChevronLeft", Lines(0.12f, new(0.62f, 0.2f), new(0.34f, 0.5f), new(0.62f, 0.8f)));
        add("ChevronRight", Lines(0.12f, new(0.38f, 0.2f), new(0.66f, 0.5f), new(0.38f, 0.8f)));
        add("ChevronUp", Lines(0.12f, new(0.2f, 0.62f), new(0.5f, 0.34f), new(0.8f, 0.62f)));
        add("ChevronDown", Lines(0.12f, new(0.2f, 0.38f), new(0.5f, 0.66f), new(0.8f, 0.38f)));
        add("Tap", new Drawing(1, Tap));
    }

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
        painter.Arc(tip, 0.34f * unit, 0.06f * unit, 155, 230, look.Colour);
        painter.Arc(tip, 0.21f * unit, 0.06f * unit, 165, 210, look.Colour);
        painter.Fill(new Rect(0.4f * unit, 0.3f * unit, 0.2f * unit, 0.62f * unit), 0.1f * unit, look.Colour);
    }
}
