using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>
/// Caches rounded rectangles as images, because those with different radii are slow to draw, and pages use many of the
/// same sizes.
/// </summary>
internal sealed class PlateImages : IDisposable
{
    /// <summary>Larger ones are rare and drawn directly. One byte for each pixel.</summary>
    private const int LargestPixels = 1_000_000;
    private const int KeptPixels = 8_000_000;

    private readonly Dictionary<(int Width, int Height, Vector4 Radii), SKImage> known = [];
    private int pixels;

    /// <summary>False when the shape must be drawn directly.</summary>
    public bool TryDraw(SKCanvas canvas, Rect area, Vector4 radii, SKPaint paint)
    {
        var matrix = canvas.TotalMatrix;
        if (matrix.SkewX != 0 || matrix.SkewY != 0 || matrix.ScaleX <= 0 || matrix.ScaleY <= 0)
            return false;
        // Aligned to whole pixels, for sharp edges.
        var left = MathF.Round(matrix.TransX + area.X * matrix.ScaleX);
        var top = MathF.Round(matrix.TransY + area.Y * matrix.ScaleY);
        var width = (int)MathF.Round(area.Width * matrix.ScaleX);
        var height = (int)MathF.Round(area.Height * matrix.ScaleY);
        if (width < 1 || height < 1 || (long)width * height > LargestPixels)
            return false;
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(Find(width, height, radii * matrix.ScaleX), left, top, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        canvas.Restore();
        return true;
    }

    public void Dispose()
    {
        foreach (var image in known.Values)
            image.Dispose();
        known.Clear();
        pixels = 0;
    }

    private SKImage Find(int width, int height, Vector4 radii)
    {
        if (known.TryGetValue((width, height, radii), out var found))
            return found;
        if (pixels > KeptPixels)
            Dispose();
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var rounded = new SKRoundRect();
        rounded.SetRectRadii(new SKRect(0, 0, width, height),
            [new(radii.X, radii.X), new(radii.Y, radii.Y), new(radii.Z, radii.Z), new(radii.W, radii.W)]);
        using var paint = new SKPaint { IsAntialias = true };
        surface.Canvas.DrawRoundRect(rounded, paint);
        pixels += width * height;
        return known[(width, height, radii)] = surface.Snapshot();
    }
}
