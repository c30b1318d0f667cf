/*
 * Turns a text into positioned glyphs and drawings within a box. Set runs the whole path: Markup
 * takes out the codes, Shape turns runs of one font and style into glyphs, Fit breaks them into
 * lines and shrinks them if allowed, and Place builds what is drawn for a number of visible
 * characters. Glyph measures are parts of the font size, so Fit can try other sizes without
 * shaping again. The static fields are scratch space for all layouts, so what is needed after Set
 * is copied into the instance.
 */
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Velorn.Engine.Text;

/// <summary>A drawing inside a line of text, in the text's own measures.</summary>
internal readonly record struct PlacedSymbol(string Name, Rect Area, Colour? Colour);

/// <summary>How a text is to be set.</summary>
internal readonly record struct TextSetting(
    string Family, float Size, float Width, float Height, float Horizontal, float Vertical,
    float Spacing, float LineHeight, bool BreaksLines, bool Shrinks, bool UsesMarkup);

/// <summary>
/// A text ready to be drawn: letters chosen from the fonts that have them, broken into lines, placed in a box.
/// </summary>
internal sealed class TextLayout : IDisposable
{
    /// <summary>
    /// Part of the wanted size at which shrinking ends: 20 goes no lower than 8.
    /// </summary>
    private const float SmallestShrink = 0.4f;

    /// <summary>How much wider centred lines may get to end at a pause.</summary>
    private const float MostUneven = 1.35f;

    /// <summary>Short texts are typed out repeatedly, so the layouts of their steps are cached.</summary>
    private const int MostKept = 16;

    /// <summary>How high a drawing in the text is, as a part of the font size.</summary>
    private const float SymbolHeight = 1.25f;

    // Shared, because layouts are only computed on the main thread, one at a time.
    private static readonly Markup markup = new(Interface.Drawings.Has);
    private static readonly HarfBuzzSharp.Buffer buffer = new();
    private static readonly SKTextBlobBuilder builder = new();
    /// <summary>
    /// Filled in step with points for one run of glyphs; Fill must empty both before the next run.
    /// </summary>
    private static readonly List<ushort> ids = [];
    private static readonly List<SKPoint> points = [];

    /// <summary>
    /// Holds glyphs, drawings and line ends, so a place in this list is not a place in the text;
    /// Index leads back to that.
    /// </summary>
    private readonly List<Letter> letters = [];
    /// <summary>
    /// First and End are places in letters, with End excluded. Width leaves out blanks at the end,
    /// so that they don't push a centred line aside.
    /// </summary>
    private readonly List<(int First, int End, float Width)> lines = [];
    private readonly List<Placement> placements = [];
    private Placement shownNow = new();
    /// <summary>
    /// This many placements at the front are filled; those behind them are emptied ones that wait
    /// to be used again.
    /// </summary>
    private int kept;
    private TextSetting setting;
    private float capHeight;
    private float size;

    /// <summary>A placed letter; advance and offsets are parts of the font size.</summary>
    private record struct Letter(
        ushort Id, FontFace Face, TextStyling Style, int Index, float Advance, float X, float Y,
        string? Symbol, char Char, bool MayBreakBefore);

    /// <summary>What is drawn for a number of visible characters.</summary>
    private sealed class Placement
    {
        public readonly List<(SKTextBlob Blob, Colour? Colour)> Blobs = [];
        public readonly List<PlacedSymbol> Symbols = [];
        public int Shown = -1;
    }

    /// <summary>The number of characters that show, without codes.</summary>
    public int Count { get; private set; }

    /// <summary>The room that the text takes.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size the letters got in the end.</summary>
    public float FontSize => size;

    /// <summary>
    /// Looks into the current placement, whose blobs a later Set or Place may dispose, so fetch it
    /// again after either.
    /// </summary>
    public ReadOnlySpan<(SKTextBlob Blob, Colour? Colour)> Blobs => CollectionsMarshal.AsSpan(shownNow.Blobs);

    public ReadOnlySpan<PlacedSymbol> Symbols => CollectionsMarshal.AsSpan(shownNow.Symbols);

    public void Set(string text, in TextSetting wanted, int shown)
    {
        setting = wanted;
        markup.Read(text, wanted.UsesMarkup);
        Count = markup.Letters.Length;
        letters.Clear();
        // Steps are cached by their number alone, so those of the old text must go, or Place would
        // find and show them.
        Clear();
        Shape();
        Fit();
        Place(shown);
    }

    /// <summary>Sets the number of visible characters; their positions stay the same.</summary>
    public void Place(int shown)
    {
        // Any number above Count becomes Count, so the whole text takes a single place in the
        // cache.
        shown = Math.Min(shown, Count);
        for (var i = 0; i < kept; i++)
        {
            if (placements[i].Shown == shown)
            {
                shownNow = placements[i];
                return;
            }
        }
        // Empties the whole cache, the placement on show included, so shownNow must be replaced
        // before it is read again.
        if (kept == MostKept)
            Clear();
        if (kept == placements.Count)
            placements.Add(new Placement());
        shownNow = placements[kept++];
        shownNow.Shown = shown;
        Fill(shownNow.Blobs, shownNow.Symbols, shown);
    }

    /// <summary>
    /// Gathers runs in the builder until the colour changes, so one blob may span several fonts and
    /// lines. Drawings are listed apart from the blobs.
    /// </summary>
    private void Fill(List<(SKTextBlob Blob, Colour? Colour)> blobs, List<PlacedSymbol> symbols, int shown)
    {
        var lineHeight = size * setting.LineHeight;
        var top = (setting.Height - lines.Count * lineHeight) * setting.Vertical;
        Colour? colour = null;
        var hasRuns = false;
        for (var line = 0; line < lines.Count; line++)
        {
            var (first, end, width) = lines[line];
            var x = (setting.Width - width) * setting.Horizontal;
            // Centres the capitals in the line: with a size of 20, a line height of 1.2 and
            // capitals of 0.7, the line is 24 high and the baseline lies (24 + 14) / 2 = 19 below
            // its top, which leaves 5 above and below.
            var baseline = top + lineHeight * line + (lineHeight + capHeight * size) / 2;
            for (var at = first; at < end;)
            {
                var run = letters[at];
                // Only drawing stops here. The lines were measured for the whole text, so nothing
                // moves while it is typed out.
                if (run.Index >= shown)
                    break;
                if (hasRuns && run.Style.Colour != colour)
                {
                    blobs.Add((builder.Build()!, colour));
                    hasRuns = false;
                }
                colour = run.Style.Colour;
                if (run.Symbol != null)
                {
                    // The advance holds a margin of 0.08 on both sides. At size 20 a square
                    // drawing is 25 wide in a step of 28.2, and its middle lies at half the height
                    // of the capitals.
                    var height = SymbolHeight * size;
                    symbols.Add(new PlacedSymbol(run.Symbol,
                        new Rect(x + 0.08f * size, baseline - (capHeight * size + height) / 2,
                            (run.Advance - 0.16f) * size, height), run.Style.Colour));
                    x += Step(run);
                    at++;
                    continue;
                }
                // The first turn takes the run's own letter, which passes these tests, so the
                // outer loop moves on.
                for (; at < end; at++)
                {
                    var letter = letters[at];
                    if (letter.Face != run.Face || letter.Style != run.Style || letter.Symbol != null || letter.Index >= shown)
                        break;
                    ids.Add(letter.Id);
                    // HarfBuzz counts height upwards and Skia downwards, hence the minus.
                    points.Add(new SKPoint(x + letter.X * size, baseline - letter.Y * size));
                    x += Step(letter);
                }
                builder.AddPositionedRun(CollectionsMarshal.AsSpan(ids),
                    run.Face.At(size, IsHeavy(run.Style), run.Style.Italic), CollectionsMarshal.AsSpan(points));
                hasRuns = true;
                ids.Clear();
                points.Clear();
            }
        }
        // No change of colour follows the last stretch. Left in the shared builder, it would turn
        // up in the next blob built.
        if (hasRuns)
            blobs.Add((builder.Build()!, colour));
    }

    /// <summary>Where the caret stands before the character of that number, in a text of one line.</summary>
    public float CaretAt(int index)
    {
        // Holds only before the first Set, as even an empty text gets one line.
        if (lines.Count == 0)
            return setting.Width * setting.Horizontal;
        var (first, end, width) = lines[0];
        var x = (setting.Width - width) * setting.Horizontal;
        // A glyph can stand for several characters, so Index is compared and not the place: inside
        // a ligature, the caret stands after it.
        for (var at = first; at < end && letters[at].Index < index; at++)
            x += Step(letters[at]);
        return x;
    }

    public void Dispose() => Clear();

    private void Clear()
    {
        foreach (var placement in placements)
        {
            foreach (var (blob, _) in placement.Blobs)
                blob.Dispose();
            // The emptied placement stays in the list, so Place need not create another.
            placement.Blobs.Clear();
            placement.Symbols.Clear();
        }
        kept = 0;
    }

    private float Step(in Letter letter) => (letter.Advance + setting.Spacing) * size;

    private void Shape()
    {
        var text = markup.Letters;
        // Taken from the regular face for the whole text, so bold words don't shift the baseline.
        capHeight = FontLibrary.Find(setting.Family, bold: false).CapHeight;
        var symbol = 0;
        for (var start = 0; start < text.Length;)
        {
            var style = markup.Styles[start];
            var face = FontLibrary.Find(setting.Family, style.Bold);
            if (text[start] is Markup.Symbol or '\n')
            {
                // Markup lists names in the order of their letters, so counting pairs them. A line
                // end gets no name and no width; Break looks for its Char.
                var name = text[start] == '\n' ? null : markup.Symbols[symbol++];
                var advance = name == null ? 0 : Interface.Drawings.Aspect(name) * SymbolHeight + 0.16f;
                letters.Add(new Letter(0, face, style, start, advance, 0, 0, name, text[start],
                    start > 0 && LineBreaks.IsAllowed(text, start)));
                start++;
                continue;
            }
            var run = FaceAt(text, start, face, IsHeavy(style), out var length);
            var end = start + length;
            // A run goes on as long as style and font stay the same, because one call of HarfBuzz
            // shapes with one font. Shaping letter by letter would lose ligatures and kerning.
            while (end < text.Length && text[end] is not (Markup.Symbol or '\n') && markup.Styles[end] == style)
            {
                // Blanks and accents stay with the letters before them.
                if (text[end] != ' ' && char.GetUnicodeCategory(text[end]) != System.Globalization.UnicodeCategory.NonSpacingMark
                    && FaceAt(text, end, face, IsHeavy(style), out length) != run)
                    break;
                end += text[end] == ' ' ? 1 : length;
            }
            Shape(text, start, Math.Min(end, text.Length), run, style);
            start = end;
        }
    }

    /// <summary>Titles are bold; letters from other fonts must then be bold too.</summary>
    private bool IsHeavy(in TextStyling style) => style.Bold || setting.Family is Font.DisplayFamily or Font.EastAsianDisplayFamily;

    private static FontFace FaceAt(ReadOnlySpan<char> text, int at, FontFace wanted, bool bold, out int length)
    {
        // Letters beyond U+FFFF take two chars. Half a pair on its own counts as one char, since
        // ConvertToUtf32 would throw on it.
        length = char.IsHighSurrogate(text[at]) && at + 1 < text.Length && char.IsLowSurrogate(text[at + 1]) ? 2 : 1;
        var letter = length == 2 ? char.ConvertToUtf32(text[at], text[at + 1]) : text[at];
        return FontLibrary.For(letter, wanted, bold);
    }

    private void Shape(ReadOnlySpan<char> text, int start, int end, FontFace face, TextStyling style)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text, start, end - start);
        buffer.GuessSegmentProperties();
        // Must follow the guess, which sets a direction too. Fill and CaretAt stop at the first
        // Index that is too high, so glyphs have to come in the order of the text.
        buffer.Direction = Direction.LeftToRight;
        // "12/30" is a count; "Level 3" has letters and is none.
        face.Shape(buffer, isCount: text[start..end].ContainsAnyInRange('0', '9') && !HasLetters(text[start..end]), isSpaced: setting.Spacing != 0);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            // The buffer got the whole text with a start and a length, so clusters count from the
            // start of the text, not of the run.
            var index = (int)infos[i].Cluster;
            // Glyphs of one cluster belong together, so only the first of them is marked as a
            // place to break.
            var isFirstOfCluster = i == 0 || infos[i - 1].Cluster != infos[i].Cluster;
            letters.Add(new Letter((ushort)infos[i].Codepoint, face, style, index,
                FontFace.ToPart(places[i].XAdvance), FontFace.ToPart(places[i].XOffset), FontFace.ToPart(places[i].YOffset),
                null, text[index], isFirstOfCluster && index > 0 && LineBreaks.IsAllowed(text, index)));
        }
    }

    private static bool HasLetters(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (char.IsLetter(letter))
                return true;
        }
        return false;
    }

    private void Fit()
    {
        size = setting.Size;
        while (true)
        {
            var isWhole = Break(setting.Width);
            var height = lines.Count * size * setting.LineHeight;
            // A single line may be higher than the box if its capitals fit: at size 20, a line of
            // 24 passes in a box of 20 when the capitals take 14.
            var fits = isWhole && Size.X <= setting.Width + 0.5f
                && (height <= setting.Height + 0.5f || lines.Count == 1 && size * capHeight <= setting.Height);
            if (fits || !setting.Shrinks || size <= setting.Size * SmallestShrink)
            {
                // Comes after the size is settled, because it replaces the lines that the test
                // above relies on.
                if (isWhole && lines.Count > 1 && setting is { BreaksLines: true, Horizontal: 0.5f })
                    EvenOut();
                return;
            }
            // Takes off 6% a time: 20, 18.8, 17.7 and so on. The maximum lands exactly on the
            // limit, where the test above ends the loop.
            size = MathF.Max(size * 0.94f, setting.Size * SmallestShrink);
        }
    }

    /// <summary>
    /// Balances the length of centred lines, to avoid a single word in the last one. They end where the speaker pauses, if
    /// that leaves them about equally long.
    /// </summary>
    private void EvenOut()
    {
        var count = lines.Count;
        var widest = Size.X;
        var even = Narrowest(widest, count, onlyAtPauses: false);
        // With an even width of 200, lines that end at pauses may take up to 270, but no more than
        // the box has.
        var paused = MathF.Min(even * MostUneven, setting.Width);
        // Pauses win only if they need no extra line. Narrowest leaves the lines of its last try
        // behind, so Break has to run once more with the width it found.
        if (Break(paused, onlyAtPauses: true) && lines.Count == count && Size.X <= paused + 0.5f)
            Break(Narrowest(paused, count, onlyAtPauses: true), onlyAtPauses: true);
        else
            Break(even);
    }

    /// <summary>The least room in which the text still has that many lines.</summary>
    private float Narrowest(float good, int count, bool onlyAtPauses)
    {
        // Halves the range between a width that works and one taken as too narrow. From 300 with
        // two lines it starts at 75 and tries 187.5; at size 20 it ends once the two are within 5.
        // The result is a width that worked, so the one passed in must work already.
        var tooNarrow = good / count / 2;
        while (good - tooNarrow > size / 4)
        {
            var middle = (tooNarrow + good) / 2;
            if (Break(middle, onlyAtPauses) && lines.Count == count)
                good = middle;
            else
                tooNarrow = middle;
        }
        return good;
    }

    /// <summary>
    /// Looks past blanks: in "Wait, come" the place before "c" counts, because a comma precedes the
    /// blank.
    /// </summary>
    private bool IsPauseBefore(int at)
    {
        while (at > 0 && letters[at - 1].Char == ' ')
            at--;
        return at > 0 && LineBreaks.IsPause(letters[at - 1].Char);
    }

    /// <summary>Breaks the text into lines of at most that width. False when a word had to be cut.</summary>
    private bool Break(float room, bool onlyAtPauses = false)
    {
        lines.Clear();
        var isWhole = true;
        var widest = 0f;
        var first = 0;
        // An empty text still gets one line, and a line end at the very end opens an empty line
        // after it.
        while (first < letters.Count || lines.Count == 0 || first == letters.Count && letters[^1].Char == '\n')
        {
            var x = 0f;
            // Width up to the last letter that is no blank, whereas x counts blanks too.
            var inked = 0f;
            var breakAt = -1;
            var widthAtBreak = 0f;
            var at = first;
            var next = -1;
            for (; at < letters.Count; at++)
            {
                var letter = letters[at];
                if (letter.Char == '\n')
                {
                    next = at + 1;
                    break;
                }
                // Remembers the latest place to break and the width before it, in case a later
                // letter doesn't fit.
                if (letter.MayBreakBefore && at > first && (!onlyAtPauses || IsPauseBefore(at)))
                    (breakAt, widthAtBreak) = (at, inked);
                x += Step(letter);
                if (letter.Char == ' ')
                    continue;
                // The first letter is taken even if it is too wide; otherwise a narrow room would
                // give empty lines without end.
                if (setting.BreaksLines && x > room + 0.5f && at > first)
                {
                    if (breakAt < 0)
                    {
                        // With no place to break, the cut comes right before this letter, and Fit
                        // takes that as a reason to shrink.
                        isWhole = false;
                        (breakAt, widthAtBreak) = (at, inked);
                    }
                    // Letters after the break are measured again as part of the next line.
                    at = breakAt;
                    inked = widthAtBreak;
                    break;
                }
                inked = x;
            }
            lines.Add((first, at, inked));
            widest = MathF.Max(widest, inked);
            if (next < 0 && at >= letters.Count)
                break;
            // A line end is skipped and so belongs to no line; after a normal break the next line
            // starts at the break itself.
            first = next < 0 ? at : next;
        }
        Size = new Vector2(widest, lines.Count * size * setting.LineHeight);
        return isWhole;
    }
}
