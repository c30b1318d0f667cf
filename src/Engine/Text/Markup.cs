/*
 * Splits a written text into the letters to show, a styling for each letter and the names of the
 * drawings. Read walks through the text once and offers "[" to ReadCode and "/" to ReadSymbol;
 * they return how many characters they used up, or 0 to have the character shown as written. Codes
 * only change the state that Add stamps on the letters after them. The next Read overwrites the
 * results, so callers must copy what they keep.
 */
using System.Runtime.InteropServices;

namespace Velorn.Engine.Text;

internal readonly record struct TextStyling(Colour? Colour, bool Bold, bool Italic);

/// <summary>
/// Takes a written text apart into what is shown and how. Unclosed codes are fine, and whatever is no code stays
/// as it is written: "[None]", "[ key ]", "1/2".
/// </summary>
internal sealed class Markup(Predicate<string> isSymbol)
{
    /// <summary>Stands in the text where a drawing goes.</summary>
    public const char Symbol = '\uFFFC';

    private const int LongestSymbol = 60;

    private readonly List<char> letters = [];
    /// <summary>
    /// In step with letters: Add puts one entry in both, so one index serves the two.
    /// </summary>
    private readonly List<TextStyling> styles = [];
    private readonly List<string> symbols = [];
    private readonly Stack<Colour?> colours = new();
    private bool bold;
    private bool italic;

    public ReadOnlySpan<char> Letters => CollectionsMarshal.AsSpan(letters);

    public IReadOnlyList<TextStyling> Styles => styles;

    /// <summary>The names of the drawings, in order.</summary>
    public IReadOnlyList<string> Symbols => symbols;

    public void Read(string text, bool usesMarkup)
    {
        letters.Clear();
        styles.Clear();
        symbols.Clear();
        colours.Clear();
        bold = italic = false;
        for (var at = 0; at < text.Length;)
        {
            var length = !usesMarkup ? 0 : text[at] switch
            {
                '[' => ReadCode(text.AsSpan(at)),
                '/' => ReadSymbol(text, at),
                _ => 0,
            };
            if (length > 0)
            {
                at += length;
                continue;
            }
            // Dropping carriage returns makes "\r\n" count as one letter.
            if (text[at] != '\r')
                Add(text[at]);
            at++;
        }
    }

    private void Add(char letter)
    {
        letters.Add(letter);
        styles.Add(new TextStyling(colours.Count > 0 ? colours.Peek() : null, bold, italic));
    }

    private int ReadCode(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf(']');
        // A missing bracket gives -1 and "[]" gives 1; neither holds a code.
        if (end < 2)
            return 0;
        var code = text[1..end];
        switch (code)
        {
            case "-":
                // A "[-]" with no colour open is swallowed and changes nothing.
                colours.TryPop(out _);
                break;
            case "b" or "/b":
                bold = code[0] != '/';
                break;
            case "i" or "/i":
                italic = code[0] != '/';
                break;
            default:
                if (Colour.FromHex(code) is not { } colour)
                    return 0;
                colours.Push(colour);
                break;
        }
        return end + 1;
    }

    /// <summary>
    /// A name "A\" is written "/A\\": the first try asks for "A" and, if that is unknown, the
    /// second for "A\", which returns 4. An empty name ends the search.
    /// </summary>
    private int ReadSymbol(string text, int start)
    {
        var end = text.IndexOf('\\', start);
        // The name of the backslash key ends in one itself.
        for (var tries = 0; tries < 2 && end > start + 1 && end - start < LongestSymbol; tries++)
        {
            var name = text[(start + 1)..end];
            if (isSymbol(name))
            {
                symbols.Add(name);
                Add(Symbol);
                return end + 1 - start;
            }
            end = text.IndexOf('\\', end + 1);
        }
        return 0;
    }
}
