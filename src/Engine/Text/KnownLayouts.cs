namespace Velorn.Engine.Text;

/// <summary>Caches the layouts of texts that are drawn repeatedly without a label, such as the signs of keys.</summary>
internal static class KnownLayouts
{
    private const int Kept = 400;

    private static readonly Dictionary<(string, TextSetting), TextLayout> known = [];

    /// <summary>Only valid until the next call, because old layouts are discarded.</summary>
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
