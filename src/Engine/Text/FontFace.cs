using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using HbFont = HarfBuzzSharp.Font;

namespace Velorn.Engine.Text;

/// <summary>One font file, for layout and drawing. Measures are relative to the font size.</summary>
internal sealed class FontFace
{
    private const int Scale = 1024;

    /// <summary>Digits of equal width, so that running clocks don't jitter.</summary>
    private static readonly Feature[] evenFigures = [new(Tag.Parse("tnum"))];

    /// <summary>No ligatures in text with letter spacing.</summary>
    private static readonly Feature[] apart = [new(Tag.Parse("liga"), 0)];

    private readonly HbFont shaper;
    private readonly SKFont font;
    private readonly bool isBold;

    public FontFace(SKTypeface typeface, byte[]? file, bool isBold = false)
    {
        this.isBold = isBold;
        var data = file;
        var index = 0;
        if (data == null)
        {
            using var stream = typeface.OpenStream(out index);
            data = new byte[stream.Length];
            stream.Read(data, data.Length);
        }
        var memory = Marshal.AllocHGlobal(data.Length);
        Marshal.Copy(data, 0, memory, data.Length);
        using var blob = new Blob(memory, data.Length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        using var face = new Face(blob, index);
        shaper = new HbFont(face);
        shaper.SetScale(Scale, Scale);
        font = new SKFont(typeface)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
        };
        CapHeight = font.Metrics.CapHeight / font.Size;
    }

    public float CapHeight { get; }

    public bool Has(int letter) => shaper.TryGetNominalGlyph(letter, out _);

    /// <summary>Places the letters one after the other; ligatures and accents included. The figures of a count keep their places.</summary>
    public void Shape(HarfBuzzSharp.Buffer buffer, bool isCount, bool isSpaced) =>
        shaper.Shape(buffer, isCount ? evenFigures : isSpaced ? apart : []);

    public static float ToPart(int units) => units / (float)Scale;

    /// <summary>The font to draw with. It is the same object each time, so use it at once.</summary>
    public SKFont At(float size, bool bold, bool italic)
    {
        font.Size = size;
        font.Embolden = bold && !isBold;
        font.SkewX = italic ? -0.2f : 0;
        return font;
    }
}
