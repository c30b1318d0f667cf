using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The glow for one row of pixels after another, each between two rows of the glow.</summary>
/// <param name="both">Space for two rows of it; none when nothing glows.</param>
internal ref struct GlowRows(SoftwareGlow glow, float strength, Span<Vector128<float>> both, Span<ulong> between)
{
    private readonly Span<ulong> between = between;
    private Span<Vector128<float>> lower = both[..(both.Length / 2)], upper = both[(both.Length / 2)..];
    private bool isLowerLit, isUpperLit;
    private int row = int.MinValue;

    /// <summary>Each part of its pixels in two bytes, up to 255; nothing where nothing glows.</summary>
    public ReadOnlySpan<ulong> At(int y)
    {
        if (between.Length == 0)
            return [];
        var place = (y + 0.5f) / Bloom.Part - 0.5f;
        var wanted = (int)MathF.Floor(place);
        if (row != wanted)
        {
            var last = lower;
            lower = upper;
            upper = last;
            isLowerLit = isUpperLit;
            if (row != wanted - 1)
                isLowerLit = glow.Write(wanted, lower);
            isUpperLit = glow.Write(wanted + 1, upper);
            row = wanted;
        }
        if (!isLowerLit && !isUpperLit)
            return [];
        for (var x = 0; x < lower.Length; x++)
        {
            var parts = Vector128.ConvertToInt32Native((lower[x] + (upper[x] - lower[x]) * (place - wanted)) * strength);
            parts = Vector128.Min(parts, Vector128.Create(255));
            between[x] = Vector128.Narrow(parts, parts).AsUInt64()[0];
        }
        // Pixels are worked out together, some beyond the end.
        between[lower.Length..].Fill(between[lower.Length - 1]);
        return between;
    }
}
