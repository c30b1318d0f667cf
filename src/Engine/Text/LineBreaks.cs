namespace Velorn.Engine.Text;

/// <summary>Where a line of text may end.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．！？：；）」』】》〉”’…·%)]}";
    private const string Pauses = ".,;:!?…。，、；：！？";
    private const string NeverLast = "（「『【《〈“‘([{";

    /// <summary>Whether the letter at that place may begin a line.</summary>
    public static bool IsAllowed(ReadOnlySpan<char> text, int at)
    {
        var (before, after) = (text[at - 1], text[at]);
        // A key stays with what it does: "[E] Take".
        if (after != Markup.Symbol && text[..at].TrimEnd(' ').EndsWith(Markup.Symbol))
            return false;
        if (before == ' ')
            return after is not (' ' or '?' or '!' or ':' or ';' or '»') && !(at > 1 && text[at - 2] == '«');
        if (before is '-' or '–' or '—')
            return char.IsLetterOrDigit(after);
        // Chinese has no blanks between words; Korean has.
        return (IsIdeograph(before) || IsIdeograph(after)) && after != ' ' && after != '\u00A0'
            && !NeverFirst.Contains(after) && !NeverLast.Contains(before);
    }

    /// <summary>Whether a voice pauses after that letter.</summary>
    public static bool IsPause(char letter) => Pauses.Contains(letter);

    private static bool IsIdeograph(char letter) => letter is >= '\u2E80' and < '\uAC00' or >= '\uF900' and <= '\uFAFF'
        or >= '\uFF00' and <= '\uFFEF';
}
