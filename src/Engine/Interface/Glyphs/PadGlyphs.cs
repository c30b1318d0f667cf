namespace Velorn.Engine.Interface.Glyphs;

/// <summary>
/// The controls of the gamepad families, drawn from their names: the prefix of the family, then the control as
/// players read it ("x360_A", "PS4_Cross", "XboxOne_Left Trigger", "360_Dpad_Up").
/// </summary>
internal static class PadGlyphs
{
    private const int LongestName = 24;

    private static readonly string[] prefixes = ["XboxOne_", "PS4_", "Steam_", "x360_", "360_"];

    private static readonly Dictionary<string, Colour> faceColours = new()
    {
        ["A"] = Theme.Green, ["B"] = Theme.Vermilion, ["X"] = Theme.Cyan, ["Y"] = Theme.Amber,
        ["Cross"] = Theme.Cyan, ["Circle"] = Theme.Vermilion, ["Square"] = new(1, 0.62f, 0.83f), ["Triangle"] = Theme.Green,
    };

    public static Drawing? Find(string name)
    {
        foreach (var prefix in prefixes)
        {
            if (!name.StartsWith(prefix, StringComparison.Ordinal))
                continue;
            var control = name[prefix.Length..];
            return control.Length is 0 or > LongestName || control[0] == '[' ? null : Control(control, prefix == "PS4_");
        }
        return null;
    }

    private static Drawing Control(string name, bool usesNumbers)
    {
        if (faceColours.TryGetValue(name, out var own))
            return new Drawing(1, (painter, look) => Face(painter, look, name, own));
        var way = WayOf(name);
        if (name.StartsWith("DPad", StringComparison.OrdinalIgnoreCase))
            return new Drawing(1, (painter, look) => DirectionalPad(painter, look, way));
        var isLeft = name.StartsWith('L');
        if (name.Contains("Stick") || name is "L3" or "R3")
        {
            var isPressed = name.EndsWith("Button") || name.Length == 2;
            return new Drawing(1, (painter, look) => Stick(painter, look, isLeft ? "L" : "R", way, isPressed));
        }
        if (name.Contains("Trigger") || name is "LT" or "RT" or "L2" or "R2")
            return new Drawing(1.15f, (painter, look) => Trigger(painter, look, Letter(isLeft) + (usesNumbers ? "2" : "T"), isLeft));
        if (name.Contains("Bumper") || name is "LB_Square" or "RB_Square" or "L1_Square" or "R1_Square")
            return new Drawing(1.5f, (painter, look) => Bumper(painter, look, Letter(isLeft) + (usesNumbers ? "1" : "B"), isLeft));
        if (name is "Touch_Pad" or "TouchPad Button")
            return new Drawing(1.5f, TouchPad);
        return new Drawing(MathF.Min(0.7f + 0.3f * name.Length, 3.2f), (painter, look) => Pill(painter, look, name));
    }

    private static string Letter(bool isLeft) => isLeft ? "L" : "R";

    private static Vector2? WayOf(string name) =>
        name.EndsWith("Up") ? new Vector2(0, -1)
        : name.EndsWith("Down") ? new Vector2(0, 1)
        : name.EndsWith("Left") ? new Vector2(-1, 0)
        : name.EndsWith("Right") ? new Vector2(1, 0)
        : null;

    private static void Face(Painter painter, DrawingLook look, string name, Colour own)
    {
        var unit = look.Width;
        var colour = own.WithAlpha(look.Colour.A);
        painter.Circle(look.Centre, unit * 0.48f, Theme.Ink.WithAlpha(look.Colour.A));
        painter.Ring(look.Centre, unit * 0.48f, unit * 0.07f, colour);
        var line = unit * 0.09f;
        var reach = unit * 0.19f;
        var c = look.Centre;
        switch (name)
        {
            case "Cross":
                painter.Line(c - new Vector2(reach), c + new Vector2(reach), line, colour);
                painter.Line(c + new Vector2(-reach, reach), c + new Vector2(reach, -reach), line, colour);
                break;
            case "Circle":
                painter.Ring(c, reach * 1.35f, line, colour);
                break;
            case "Square":
                painter.Polyline([c - new Vector2(reach), c + new Vector2(reach, -reach), c + new Vector2(reach), c + new Vector2(-reach, reach)],
                    line, colour, close: true);
                break;
            case "Triangle":
                painter.Polyline([c + new Vector2(0, -reach * 1.3f), c + new Vector2(reach * 1.2f, reach * 0.8f), c + new Vector2(-reach * 1.2f, reach * 0.8f)],
                    line, colour, close: true);
                break;
            default:
                painter.Text(look.Area, name, unit * 0.72f, colour);
                break;
        }
    }

    private static void DirectionalPad(Painter painter, DrawingLook look, Vector2? way)
    {
        var unit = look.Width;
        var arm = unit * 0.31f;
        var radius = unit * 0.06f;
        var faint = look.Colour.WithAlpha(look.Colour.A * (way == null ? 1 : 0.4f));
        painter.Fill(new Rect((unit - arm) / 2, unit * 0.04f, arm, unit * 0.92f), radius, faint);
        painter.Fill(new Rect(unit * 0.04f, (unit - arm) / 2, (unit - arm) / 2 - unit * 0.04f, arm), radius, faint);
        painter.Fill(new Rect((unit + arm) / 2, (unit - arm) / 2, (unit - arm) / 2 - unit * 0.04f, arm), radius, faint);
        if (way is { } to)
        {
            var centre = look.Centre + to * unit * 0.31f;
            painter.Fill(new Rect(centre.X - arm / 2, centre.Y - arm / 2, arm, arm), radius, look.Colour);
        }
    }

    private static void Stick(Painter painter, DrawingLook look, string letter, Vector2? way, bool isPressed)
    {
        var unit = look.Width;
        painter.Ring(look.Centre, unit * 0.48f, unit * 0.05f, look.Colour.WithAlpha(look.Colour.A * 0.55f));
        var cap = look.Centre + (way ?? default) * unit * 0.1f;
        painter.Circle(cap, unit * 0.32f, look.Colour);
        painter.Text(new Rect(cap.X - unit / 2, cap.Y - unit / 2, unit, unit), letter, unit * 0.42f, Theme.Ink.WithAlpha(look.Colour.A));
        if (way is { } to)
        {
            var side = new Vector2(to.Y, to.X) * unit * 0.1f;
            var tip = look.Centre + to * unit * 0.5f;
            painter.Polygon([tip, tip - to * unit * 0.1f + side, tip - to * unit * 0.1f - side], look.Colour);
        }
        if (isPressed)
        {
            painter.Arc(look.Centre, unit * 0.48f, unit * 0.07f, 200, 140, look.Colour);
            painter.Arc(look.Centre, unit * 0.48f, unit * 0.07f, 20, 140, look.Colour);
        }
    }

    private static void Trigger(Painter painter, DrawingLook look, string text, bool isLeft)
    {
        var area = look.Area.Grown(-look.Height * 0.04f);
        var (wide, narrow) = (look.Height * 0.5f, look.Height * 0.14f);
        painter.Fill(area, isLeft ? new Vector4(wide, narrow, narrow, narrow) : new Vector4(narrow, wide, narrow, narrow), look.Colour);
        painter.Text(area, text, look.Height * 0.5f, Theme.Ink.WithAlpha(look.Colour.A));
    }

    private static void Bumper(Painter painter, DrawingLook look, string text, bool isLeft)
    {
        var area = new Rect(0, look.Height * 0.18f, look.Width, look.Height * 0.64f);
        var (wide, narrow) = (look.Height * 0.34f, look.Height * 0.12f);
        painter.Fill(area, isLeft ? new Vector4(wide, narrow, narrow, narrow) : new Vector4(narrow, wide, narrow, narrow), look.Colour);
        painter.Text(area, text, look.Height * 0.46f, Theme.Ink.WithAlpha(look.Colour.A));
    }

    private static void TouchPad(Painter painter, DrawingLook look)
    {
        var line = look.Height * 0.07f;
        var area = new Rect(line / 2, look.Height * 0.12f, look.Width - line, look.Height * 0.76f);
        painter.Outline(area, look.Height * 0.14f, line, look.Colour);
        painter.Circle(look.Centre, look.Height * 0.13f, look.Colour);
    }

    private static void Pill(Painter painter, DrawingLook look, string name)
    {
        var area = new Rect(0, look.Height * 0.14f, look.Width, look.Height * 0.72f);
        painter.Fill(area, area.Height / 2, look.Colour);
        painter.Text(area.Grown(-area.Height * 0.1f), name, look.Height * 0.44f, Theme.Ink.WithAlpha(look.Colour.A));
    }
}
