namespace Velorn.Engine.Interface.Glyphs;

/// <summary>
/// Keys and mouse buttons, drawn from their names, so that every one has a glyph: "Keyboard_" and the name for a
/// light key in a text, "Keyboard_Black_" for a dark one on a page.
/// </summary>
internal static class KeyGlyphs
{
    private const string Prefix = "Keyboard_";
    private const string DarkPrefix = "Keyboard_Black_";
    private const int LongestName = 24;

    private static readonly Dictionary<string, string> shorter = new()
    {
        ["Left Control"] = "Ctrl", ["Right Control"] = "R Ctrl", ["Left Alt"] = "Alt", ["Right Alt"] = "Alt Gr",
        ["Left Shift"] = "Shift", ["Right Shift"] = "R Shift", ["Left Command"] = "Cmd", ["Right Command"] = "R Cmd",
        ["Escape"] = "Esc", ["Delete"] = "Del", ["Insert"] = "Ins", ["Page Up"] = "PgUp", ["Page Down"] = "PgDn",
        ["Print Screen"] = "Print", ["Caps Lock"] = "Caps", ["Num Lock"] = "Num", ["Scroll Lock"] = "Scroll",
        ["Pad Enter"] = "Enter",
    };

    public static Drawing? Find(string name)
    {
        if (!name.StartsWith(Prefix, StringComparison.Ordinal))
            return null;
        var isDark = name.StartsWith(DarkPrefix, StringComparison.Ordinal);
        var key = name[(isDark ? DarkPrefix : Prefix).Length..];
        if (key.Length is 0 or > LongestName || key.Length > 1 && key[0] == '[')
            return null;
        return key switch
        {
            "Tap" => new Drawing(1, Icons.Tap),
            "Left Stick" => new Drawing(1.5f, (painter, look) => MoveKeys(painter, look, isDark)),
            "Right Stick" => MouseGlyphs.Moving,
            _ => MouseGlyphs.Find(key) ?? Key(key, isDark),
        };
    }

    private static Drawing Key(string key, bool isDark)
    {
        if (key == "Space_Square")
            return new Drawing(1, (painter, look) => Cap(painter, look, isDark, SpaceBar));
        if (key == "Space")
            return new Drawing(2.1f, (painter, look) => Cap(painter, look, isDark, SpaceBar));
        if (ArrowAngle(key) is { } angle)
            return new Drawing(1, (painter, look) => Cap(painter, look, isDark, (p, area, colour) => Arrow(p, area, angle, colour)));
        var text = shorter.GetValueOrDefault(key, key);
        if (key is "Return" or "Backspace")
            return new Drawing(1.35f, (painter, look) => Cap(painter, look, isDark, (p, area, colour) => Sign(p, key, area, colour)));
        var aspect = text.Length == 1 ? 1 : MathF.Min(0.55f + 0.36f * text.Length, 3.6f);
        return new Drawing(aspect, (painter, look) => Cap(painter, look, isDark, (p, area, colour) =>
            p.Text(area, text, area.Height * (text.Length == 1 ? 0.98f : 0.72f), colour)));
    }

    /// <summary>A key seen from above: its lower edge is thicker.</summary>
    private static void Cap(Painter painter, DrawingLook look, bool isDark, Action<Painter, Rect, Colour> sign)
    {
        var edge = look.Height * 0.07f;
        var radius = look.Height * 0.2f;
        var body = look.Area.Grown(-edge / 2);
        var face = new Rect(body.X + edge, body.Y + edge * 0.7f, body.Width - 2 * edge, body.Height - edge * 2.6f);
        if (isDark)
        {
            painter.Fill(body, radius, Theme.Ink.WithAlpha(look.Colour.A));
            painter.Outline(body, radius, edge, look.Colour);
            sign(painter, face, look.Colour);
            return;
        }
        painter.Fill(body, radius, look.Colour * 0.62f);
        painter.Fill(body with { Height = body.Height - edge * 1.6f }, radius, look.Colour);
        // On a highlighted button the key itself is dark.
        var isDarkKey = look.Colour.R + look.Colour.G + look.Colour.B < 1;
        sign(painter, face, (isDarkKey ? Theme.Bone : Theme.Ink).WithAlpha(look.Colour.A));
    }

    private static float? ArrowAngle(string key) => key switch
    {
        "Up" => 0, "Right" => 90, "Down" => 180, "Left" => 270, _ => null,
    };

    private static void SpaceBar(Painter painter, Rect face, Colour colour)
    {
        var half = MathF.Min(face.Width * 0.32f, face.Height);
        var (x, y) = (face.Centre.X, face.Centre.Y + face.Height * 0.18f);
        painter.Polyline(
            [new(x - half, y - face.Height * 0.22f), new(x - half, y), new(x + half, y), new(x + half, y - face.Height * 0.22f)],
            face.Height * 0.1f, colour);
    }

    private static void Arrow(Painter painter, Rect face, float angle, Colour colour)
    {
        var size = MathF.Min(face.Width, face.Height) * 0.34f;
        Span<Vector2> corners = [new(0, -size), new(size, size * 0.7f), new(-size, size * 0.7f)];
        var turn = Matrix3x2.CreateRotation(angle * MathF.PI / 180) * Matrix3x2.CreateTranslation(face.Centre);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Vector2.Transform(corners[i], turn);
        painter.Polygon(corners, colour);
    }

    private static void Sign(Painter painter, string key, Rect face, Colour colour)
    {
        var unit = face.Height * 0.3f;
        var line = face.Height * 0.11f;
        var c = face.Centre;
        var end = c + new Vector2(-unit * 1.3f, key == "Return" ? unit * 0.45f : 0);
        var start = c + new Vector2(unit * 1.4f, end.Y - c.Y);
        if (key == "Return")
            painter.Polyline([new(start.X, c.Y - unit), start, end], line, colour);
        else
            painter.Line(start, end, line, colour);
        painter.Polyline([end + new Vector2(unit * 0.75f, -unit * 0.7f), end, end + new Vector2(unit * 0.75f, unit * 0.7f)], line, colour);
    }

    /// <summary>The four keys for moving, as on the keyboard.</summary>
    private static void MoveKeys(Painter painter, DrawingLook look, bool isDark)
    {
        var size = look.Height * 0.49f;
        (string Key, float X, float Y)[] places =
            [("W", 1, 0), ("A", 0, 1), ("S", 1, 1), ("D", 2, 1)];
        foreach (var (key, x, y) in places)
        {
            var prefix = isDark ? DarkPrefix : Prefix;
            painter.Drawing(prefix + key, new Rect(x * size * 1.02f, y * size * 1.02f, size, size), look.Colour);
        }
    }
}
