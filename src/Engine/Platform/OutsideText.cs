namespace Velorn.Engine.Platform;

/// <summary>Text that somebody else wrote: file names, level names, a server's answers. It must not steer a terminal or fill a page.</summary>
public static class OutsideText
{
    /// <summary>On one line, without control characters, and not longer than told.</summary>
    public static string Clean(string text, int longest)
    {
        var clean = WithoutControls(text.ReplaceLineEndings(" ")).Trim();
        return clean.Length <= longest ? clean : clean[..(char.IsHighSurrogate(clean[longest - 2]) ? longest - 2 : longest - 1)] + "…";
    }

    /// <summary>Line breaks and tabs stay.</summary>
    internal static string WithoutControls(string text) =>
        text.Any(IsControl) ? string.Concat(text.Where(sign => !IsControl(sign))) : text;

    /// <summary>Also signs that turn the direction of writing, and with it what a text seems to say.</summary>
    private static bool IsControl(char sign) => char.IsControl(sign) && sign is not ('\n' or '\t') || sign is >= '\u202A' and <= '\u202E' or >= '\u2066' and <= '\u2069';
}
