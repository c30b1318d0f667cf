/*
 * Builds, mixes and converts colours held as four floats. The implicit conversion to Vector4 and
 * the constructor from one let Lerp and the product of two colours work on all four parts at once,
 * opacity included. Results aren't clamped, so parts above 1 survive multiplication and mixing.
 */
using System.Globalization;

namespace Velorn.Engine.Maths;

/// <summary>An sRGB colour with opacity. Values above 1 are for glowing things.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1f)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(0, 0, 0, 0);
    public static readonly Colour Grey = new(0.5f, 0.5f, 0.5f);
    public static readonly Colour Red = new(1, 0, 0);
    public static readonly Colour Green = new(0, 1, 0);
    public static readonly Colour Blue = new(0, 0, 1);

    public static Colour FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Six or eight hexadecimal digits ("FF8000"); null for anything else.</summary>
    public static Colour? FromHex(ReadOnlySpan<char> digits)
    {
        // The length is tested first because the parser would also take shorter numbers. The
        // hexadecimal style refuses signs, spaces and a "0x" prefix.
        if (digits.Length is not (6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return null;
        // Six digits carry no opacity, so they move up a byte and get a full one: FF8000 becomes
        // FF8000FF, read below as red, green, blue, opacity.
        if (digits.Length == 6)
            value = value << 8 | 0xFF;
        return FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }

    /// <summary>Hue, saturation and value, each 0 to 1.</summary>
    public static Colour FromHsv(float hue, float saturation, float value, float alpha = 1f)
    {
        float Channel(float offset)
        {
            // Places the channel on the six-part hue circle. At hue 0 red has k = 5 and keeps the
            // full value, while green (3) and blue (1) drop to value * (1 - saturation).
            var k = (offset + hue * 6f) % 6f;
            return value - value * saturation * Math.Clamp(MathF.Min(k, 4f - k), 0f, 1f);
        }
        return new Colour(Channel(5), Channel(3), Channel(1), alpha);
    }

    public static Colour Lerp(Colour from, Colour to, float fraction) =>
        new(Vector4.Lerp(from, to, Math.Clamp(fraction, 0f, 1f)));

    public Colour(Vector4 rgba) : this(rgba.X, rgba.Y, rgba.Z, rgba.W) { }

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Hue (0 for greys), saturation and value, each 0 to 1.</summary>
    public (float Hue, float Saturation, float Value) ToHsv()
    {
        var most = MathF.Max(R, MathF.Max(G, B));
        var range = most - MathF.Min(R, MathF.Min(G, B));
        // Greys and black leave here, before either division by zero.
        if (range <= 0f || most <= 0f)
            return (0f, 0f, MathF.Max(0f, most));
        // The strongest channel picks the third of the circle, and the other two the place within
        // it. Magenta (1, 0, 1) gives -1, which wraps to 5 and so to hue 5/6.
        var hue = most == R ? (G - B) / range : most == G ? 2f + (B - R) / range : 4f + (R - G) / range;
        return ((hue < 0f ? hue + 6f : hue) / 6f, range / most, most);
    }

    public static implicit operator Vector4(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    public static Colour operator *(Colour a, Colour b) => new((Vector4)a * (Vector4)b);

    /// <summary>Brighter or darker; the opacity stays.</summary>
    public static Colour operator *(Colour colour, float strength) =>
        new(colour.R * strength, colour.G * strength, colour.B * strength, colour.A);
}
