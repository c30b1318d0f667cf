namespace Velorn.Engine.Interface.Glyphs;

/// <summary>A mouse with the button or movement in question filled in.</summary>
internal static class MouseGlyphs
{
    private enum Part { None, Left, Right, Middle, WheelUp, WheelDown, Button4, Button5 }

    /// <summary>A mouse that is moved about.</summary>
    public static readonly Drawing Moving = new(1.5f, (painter, look) =>
    {
        var body = new Rect(look.Width * 0.29f, look.Height * 0.08f, look.Width * 0.42f, look.Height * 0.84f);
        Body(painter, body, look.Colour, Part.None);
        var (middle, reach) = (look.Height / 2, look.Height * 0.13f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var tip = look.Centre.X + side * look.Width * 0.45f;
            painter.Polygon([new(tip, middle), new(tip - side * reach, middle - reach), new(tip - side * reach, middle + reach)],
                look.Colour);
        }
    });

    public static Drawing? Find(string name) => name switch
    {
        "Left Click" or "LeftButton" => Showing(Part.Left),
        "Right Click" or "RightButton" => Showing(Part.Right),
        "Middle" or "MiddleButton" => Showing(Part.Middle),
        "PositiveScrollWheel" => Showing(Part.WheelUp),
        "NegativeScrollWheel" => Showing(Part.WheelDown),
        "Button4" => Showing(Part.Button4),
        "Button5" => Showing(Part.Button5),
        _ => null,
    };

    private static Drawing Showing(Part part) => new(0.8f, (painter, look) =>
        Body(painter, new Rect(look.Width * 0.08f, look.Height * 0.04f, look.Width * 0.84f, look.Height * 0.92f), look.Colour, part));

    private static void Body(Painter painter, Rect body, Colour colour, Part part)
    {
        var line = body.Height * 0.07f;
        var radius = body.Width / 2;
        var buttons = body.Height * 0.42f;
        var middle = body.Centre.X;
        painter.Fill(body, radius, Theme.Ink.WithAlpha(0.75f * colour.A));
        if (part == Part.Left)
            painter.Fill(new Rect(body.X, body.Y, radius - line / 2, buttons), new Vector4(radius * 0.95f, 0, 0, 0), colour);
        if (part == Part.Right)
            painter.Fill(new Rect(middle + line / 2, body.Y, radius - line / 2, buttons), new Vector4(0, radius * 0.95f, 0, 0), colour);
        painter.Outline(body, radius, line, colour);
        painter.Line(new Vector2(body.X + line, body.Y + buttons), new Vector2(body.Right - line, body.Y + buttons), line * 0.7f, colour);
        if (part is Part.Left or Part.Right or Part.None)
            painter.Line(new Vector2(middle, body.Y + line), new Vector2(middle, body.Y + buttons), line * 0.7f, colour);
        if (part == Part.Middle)
            painter.Fill(new Rect(middle - line * 1.5f, body.Y + buttons * 0.25f, line * 3, buttons * 0.6f), line * 1.5f, colour);
        if (part is Part.WheelUp or Part.WheelDown)
            Wheel(painter, body, buttons, colour, part == Part.WheelUp ? -1 : 1);
        if (part is Part.Button4 or Part.Button5)
            painter.Text(new Rect(body.X, body.Y + buttons, body.Width, body.Height - buttons - line),
                part == Part.Button4 ? "4" : "5", body.Height * 0.4f, colour);
    }

    private static void Wheel(Painter painter, Rect body, float buttons, Colour colour, int way)
    {
        var unit = body.Width * 0.2f;
        var centre = new Vector2(body.Centre.X, body.Y + buttons * 0.55f);
        painter.Polygon([centre + new Vector2(0, way * unit), centre + new Vector2(unit, -way * unit * 0.6f),
            centre + new Vector2(-unit, -way * unit * 0.6f)], colour);
    }
}
