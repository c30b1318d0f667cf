namespace Velorn.Engine.Interface;

/// <summary>Single words painted again and again, as on the keys of a keyboard: laid out once each.</summary>
internal static class ShortTexts
{
    private const int Kept = 400;

    private static readonly Dictionary<(string, string, float, float, float), TextLayout> known = [];

    public static void Draw(Painter painter, Rect area, string text, float size, Colour colour, Font font)
    {
        var family = font.Final.Family;
        var key = (text, family, size, area.Width, area.Height);
        if (!known.TryGetValue(key, out var layout))
        {
            if (known.Count >= Kept)
                Clear();
            known[key] = layout = new TextLayout();
            layout.Set(text, new TextSetting(family, size, area.Width, area.Height, 0.5f, 0.5f, 0, 1.1f,
                BreaksLines: false, Shrinks: true, UsesMarkup: false), int.MaxValue);
        }
        painter.Text(layout, new Vector2(area.X, area.Y), colour);
    }

    private static void Clear()
    {
        foreach (var layout in known.Values)
            layout.Dispose();
        known.Clear();
    }
}
