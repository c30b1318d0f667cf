namespace Velorn.Game.Gadgets;

/// <summary>The parts of the repair page.</summary>
internal static class RepairDrawings
{
    private static readonly Colour brass = Colour.FromHex("C08A4A")!.Value, steel = Colour.FromHex("8FA3A8")!.Value;

    static RepairDrawings()
    {
        Drawings.Add("RepairGenerator", new Drawing(1, Generator));
        Drawings.Add("RepairJetpack", new Drawing(0.8f, Jetpack));
        Drawings.Add("RepairSlot", new Drawing(0, Slot));
        Drawings.Add("RepairDeadBattery", new Drawing(0, (painter, look) => Battery(painter, look, Theme.Vermilion, 1)));
        Drawings.Add("RepairBattery", new Drawing(0, (painter, look) => Battery(painter, look, Theme.Green, 5)));
        Drawings.Add("RepairCover", new Drawing(0, Cover));
        Drawings.Add("RepairScrew", new Drawing(1, Screw));
        Drawings.Add("RepairTurn", new Drawing(1, Turn));
    }

    /// <summary>Registers the drawings: its first call runs the constructor.</summary>
    public static void Load() { }

    private static void Generator(Painter painter, DrawingLook look)
    {
        var radius = look.Width / 2;
        painter.Circle(look.Centre, radius, Theme.Raised);
        painter.Ring(look.Centre, radius, 0.05f * radius, brass);
        painter.Ring(look.Centre, 0.86f * radius, 0.02f * radius, Theme.Line);
        painter.Circle(look.Centre, 0.8f * radius, Theme.Deep);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            painter.Circle(look.Centre + new Vector2(sin, cos) * 0.905f * radius, 0.028f * radius, brass);
        }
    }

    private static void Jetpack(Painter painter, DrawingLook look)
    {
        var (width, height) = (look.Width, look.Height);
        foreach (var x in (ReadOnlySpan<float>)[0.02f, 0.72f])
        {
            painter.Polygon([new Vector2((x + 0.06f) * width, 0.84f * height), new Vector2((x + 0.2f) * width, 0.84f * height),
                new Vector2((x + 0.25f) * width, height), new Vector2((x + 0.01f) * width, height)], brass);
            painter.Fill(new Rect(x * width, 0.02f * height, 0.26f * width, 0.85f * height), 0.13f * width, steel);
            painter.Fill(new Rect((x + 0.05f) * width, 0.12f * height, 0.04f * width, 0.62f * height), 0.02f * width, Theme.Bone.WithAlpha(0.35f));
        }
        painter.Fill(new Rect(0.14f * width, 0.12f * height, 0.72f * width, 0.66f * height), 0.06f * width, Theme.Raised);
        painter.Outline(new Rect(0.14f * width, 0.12f * height, 0.72f * width, 0.66f * height), 0.06f * width, 4, Theme.Line);
        painter.Fill(new Rect(0.3f * width, 0.2f * height, 0.4f * width, 0.5f * height), 0.04f * width, Theme.Ink);
    }

    private static void Slot(Painter painter, DrawingLook look)
    {
        painter.Fill(look.Area, 18, Theme.Ink);
        painter.Outline(look.Area, 18, 4, Theme.Line);
        foreach (var x in (ReadOnlySpan<float>)[0.32f, 0.68f])
            painter.Fill(new Rect((x - 0.07f) * look.Width, 0.03f * look.Height, 0.14f * look.Width, 0.05f * look.Height), brass);
    }

    private static void Battery(Painter painter, DrawingLook look, Colour charge, int bars)
    {
        var (width, height) = (look.Width, look.Height);
        foreach (var x in (ReadOnlySpan<float>)[0.3f, 0.7f])
            painter.Fill(new Rect((x - 0.09f) * width, 0, 0.18f * width, 0.1f * height), 4, brass);
        var body = new Rect(0, 0.07f * height, width, 0.93f * height);
        if (look.Highlight > 0)
            painter.Glow(body, 16, 22, charge.WithAlpha(0.35f * look.Highlight));
        painter.Fill(body, 16, steel);
        painter.Fill(new Rect(0.1f * width, 0.16f * height, 0.8f * width, 0.76f * height), 10, Theme.Ink);
        for (var i = 0; i < 5; i++)
            painter.Fill(new Rect(0.2f * width, (0.78f - i * 0.135f) * height, 0.6f * width, 0.09f * height), 4, i < bars ? charge : Theme.Raised);
    }

    private static void Cover(Painter painter, DrawingLook look)
    {
        painter.Fill(look.Area, 16, steel);
        painter.Outline(look.Area, 16, 4, Theme.Bone.WithAlpha(0.5f));
        for (var i = 0; i < 5; i++)
            painter.Fill(new Rect(0.1f * look.Width + i * 18, 0.3f * look.Height, 8, 0.4f * look.Height), 4, Theme.Deep.WithAlpha(0.6f));
    }

    private static void Screw(Painter painter, DrawingLook look)
    {
        var radius = look.Width / 2;
        painter.Circle(look.Centre, radius, Theme.Ink.WithAlpha(0.6f));
        painter.Circle(look.Centre, 0.92f * radius, brass);
        painter.Ring(look.Centre, 0.92f * radius, 0.08f * radius, Theme.Bone.WithAlpha(0.6f));
        painter.Fill(new Rect(look.Width * 0.2f, look.Height * 0.43f, look.Width * 0.6f, look.Height * 0.14f), 3, Theme.Ink);
        painter.Fill(new Rect(look.Width * 0.43f, look.Height * 0.2f, look.Width * 0.14f, look.Height * 0.6f), 3, Theme.Ink);
    }

    /// <summary>An arrow round to the left.</summary>
    private static void Turn(Painter painter, DrawingLook look)
    {
        var (radius, line) = (look.Width * 0.42f, look.Width * 0.06f);
        painter.Arc(look.Centre, radius, line, 200, 250, look.Colour);
        var (sin, cos) = MathF.SinCos(200 * Angles.ToRadians);
        var tip = look.Centre + new Vector2(cos, sin) * (radius - line / 2);
        painter.Polygon([tip + new Vector2(-2.2f, -0.6f) * line, tip + new Vector2(2.4f, -0.9f) * line, tip + new Vector2(-0.6f, 3) * line], look.Colour);
    }
}
