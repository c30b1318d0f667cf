using System.Text;
using System.Globalization;
using SkiaSharp;

namespace Velorn.Engine.Text;

/// <summary>
/// The game's font files, and which of them has a letter. For missing letters the system's fonts
/// are searched.
/// </summary>
public static class FontLibrary
{
    /// <summary>Letters before this one never need the large file.</summary>
    private const int FirstBeyondEurope = 0x1100;

    private static readonly Lazy<FontFace> text = new(() => Load("Onest-Medium.ttf"));
    private static readonly Lazy<FontFace> boldText = new(() => Load("Onest-Bold.ttf", isBold: true));
    private static readonly Lazy<FontFace> display = new(() => Load("Unbounded.ttf", isBold: true));
    private static readonly Lazy<FontFace> eastAsian = new(() => Load("NotoSansCJK.otf"));

    private static readonly Dictionary<int, FontFace> found = [];
    private static readonly Dictionary<string, FontFace> systemFaces = [];

    internal static FontFace Find(string family, bool bold) => family switch
    {
        Font.DisplayFamily => display.Value,
        Font.EastAsianFamily or Font.EastAsianDisplayFamily => eastAsian.Value,
        _ => bold ? boldText.Value : text.Value,
    };

    /// <summary>
    /// Whether the letter shows on every machine, whatever fonts that has, and looks like its neighbours: European
    /// letters have to be in the family's own font.
    /// </summary>
    public static bool IsShipped(int letter, string family) =>
        Find(family, bold: false).Has(letter) || letter >= FirstBeyondEurope && eastAsian.Value.Has(letter);

    /// <summary>The face for a letter, with the wanted one first.</summary>
    internal static FontFace For(int letter, FontFace wanted, bool bold)
    {
        if (wanted.Has(letter))
            return wanted;
        if (letter >= FirstBeyondEurope && eastAsian.Value.Has(letter))
            return eastAsian.Value;
        var plain = bold ? boldText.Value : text.Value;
        if (plain.Has(letter))
            return plain;
        return found.TryGetValue(letter, out var known) ? known : found[letter] = OfSystem(letter) ?? wanted;
    }

    private static FontFace? OfSystem(int letter)
    {
        if (Rune.IsValid(letter) && Rune.GetUnicodeCategory(new Rune(letter)) is UnicodeCategory.Control)
            return null;
        if (SKFontManager.Default.MatchCharacter(letter) is not { } typeface)
            return null;
        var name = $"{typeface.FamilyName} {typeface.FontWeight}";
        if (!systemFaces.TryGetValue(name, out var face))
            systemFaces[name] = face = new FontFace(typeface, null);
        return face;
    }

    private static FontFace Load(string file, bool isBold = false)
    {
        using var stream = typeof(FontLibrary).Assembly.GetManifestResourceStream(file)
            ?? throw new InvalidOperationException($"The font {file} is missing from the program");
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        using var data = SKData.CreateCopy(bytes);
        return new FontFace(SKTypeface.FromData(data), bytes, isBold);
    }
}
