namespace Velorn.Engine.Text;

/// <summary>Texts that are painted again and again without a label, as on the keys of a keyboard: laid out once each.</summary>
internal static class KnownLayouts
{
    private const int Kept = 400;

    private static readonly Dictionary<(string, TextSetting), TextLayout> known = [];

    /// <summary>Use it at once: it goes when there are too many.</summary>
    public static TextLayout Find(string text, in TextSetting setting)
    {
        if (known.TryGetValue((text, setting), out var layout))
            return layout;
        if (known.Count >= Kept)
            Clear();
        known[(text, setting)] = layout = new TextLayout();
        layout.Set(text, setting, int.MaxValue);
        return layout;
    }

    private static void Clear()
    {
        foreach (var layout in known.Values)
            layout.Dispose();
        known.Clear();
    }
}
