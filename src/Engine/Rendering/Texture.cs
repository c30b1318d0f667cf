using SkiaSharp;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

public enum TextureWrap { Repeat, Clamp }

public enum TextureFilter { Smooth, Pixelated }

/// <summary>
/// A picture that materials show. It is plain data; whatever draws keeps its own copy beside it. The first row
/// of pixels is the top, and texture coordinates start there: (0, 0) is the top left corner.
/// </summary>
[Shared]
public class Texture
{
    private const int MostPixels = 1 << 26;

    private Vector3? averageLight;
    private (Texture Bumps, Texture? Relief)? relief;

    /// <summary>Makes the pixels whenever they are sent, for a texture that would only repeat what is in memory already.</summary>
    private Func<byte[]>? make;

    /// <summary>Four bytes a pixel: red, green, blue, alpha (not multiplied in).</summary>
    public Texture(int width, int height, byte[] pixels)
        : this(width, height)
    {
        if (pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}");
        Pixels = pixels;
    }

    protected Texture(int width, int height)
    {
        if (width < 1 || height < 1)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture of {width} x {height} pixels");
        (Width, Height) = (width, height);
    }

    public string Name { get; set; } = "";

    public int Width { get; }

    public int Height { get; }

    public TextureWrap Wrap { get; init; } = TextureWrap.Repeat;

    public TextureFilter Filter { get; init; } = TextureFilter.Smooth;

    /// <summary>
    /// Use linear filtering between mipmaps. Without it, fine lines fade in visible steps on floors. Not needed for normal
    /// maps, and slow in software rendering.
    /// </summary>
    public bool FadesAway { get; init; } = true;

    /// <summary>The pixels in memory; null when the picture only exists where it is drawn.</summary>
    public byte[]? Pixels { get; }

    /// <summary>Whether the device's copy can be made again at any time.</summary>
    internal bool CanBeSent => Pixels != null || make != null;

    /// <summary>The pixels for the device.</summary>
    internal byte[]? PixelsToSend => Pixels ?? make?.Invoke();

    /// <summary>What the graphics context keeps for this texture.</summary>
    internal GpuTexture? Gpu { get; set; }

    /// <summary>Counts the changes, so that whatever draws knows when its copy is old.</summary>
    internal int Version { get; private set; }

    /// <summary>The colour it has from far away, as an amount of light.</summary>
    internal Vector3 AverageLight => averageLight ??= FindAverage();

    /// <summary>
    /// Combines a grey texture and its normal map in one, which is faster: brightness, the normal's x and y, smoothness.
    /// Null for coloured or changing textures.
    /// </summary>
    internal Texture? WithBumps(Texture bumps)
    {
        if (relief is not { } known || known.Bumps != bumps)
            relief = known = (bumps, MakeRelief(bumps));
        return Version == 0 && bumps.Version == 0 ? known.Relief : null;
    }

    private Texture? MakeRelief(Texture bumps)
    {
        if (Pixels is not { } own || bumps.Pixels is not { } slopes || (Width, Height, Wrap, Filter) != (bumps.Width, bumps.Height, bumps.Wrap, bumps.Filter))
            return null;
        for (var i = 0; i < own.Length; i += 4)
        {
            if (own[i] != own[i + 1] || own[i] != own[i + 2])
                return null;
        }
        return new Texture(Width, Height) { make = Combine, Name = $"{Name} with bumps", Wrap = Wrap, Filter = Filter, FadesAway = FadesAway };

        byte[] Combine()
        {
            var both = new byte[own.Length];
            for (var i = 0; i < own.Length; i += 4)
                (both[i], both[i + 1], both[i + 2], both[i + 3]) = (own[i], slopes[i], slopes[i + 1], own[i + 3]);
            return both;
        }
    }

    /// <summary>Call after writing into <see cref="Pixels"/>.</summary>
    public void Changed() => Version++;

    private Vector3 FindAverage()
    {
        if (Pixels == null)
            return new Vector3(0.3f);
        var sum = Vector3.Zero;
        var step = Math.Max(1, Pixels.Length / 4 / 1024);
        var count = 0;
        for (var i = 0; i + 3 < Pixels.Length; i += step * 4, count++)
            sum += LightMaths.ToLight(Colour.FromBytes(Pixels[i], Pixels[i + 1], Pixels[i + 2]));
        return sum / count;
    }

    /// <summary>The picture as the content of a PNG file. Only for one that is in memory.</summary>
    public byte[] ToPng()
    {
        if (Pixels == null)
            throw new InvalidOperationException($"{Name} is not in memory");
        using var image = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), Pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Reads a PNG, JPEG or WebP file.</summary>
    /// <param name="scale">A photograph can be read smaller than it is, in eighths.</param>
    public static Texture Load(string path, TextureWrap wrap = TextureWrap.Repeat, float scale = 1)
    {
        using var file = File.OpenRead(path);
        return Load(file, Path.GetFileNameWithoutExtension(path), wrap, scale);
    }

    public static Texture Load(Stream picture, string name, TextureWrap wrap = TextureWrap.Repeat, float scale = 1)
    {
        using var codec = SKCodec.Create(picture) ?? throw new InvalidDataException($"{name} is no picture");
        var size = scale < 1 ? codec.GetScaledDimensions(scale) : codec.Info.Size;
        // A small file can claim to be larger than any memory.
        if ((long)size.Width * size.Height > MostPixels)
            throw new InvalidDataException($"{name} is too large: {size.Width} x {size.Height}");
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        if (codec.GetPixels(info, out var pixels) is not SKCodecResult.Success)
            throw new InvalidDataException($"{name} is damaged");
        return new Texture(info.Width, info.Height, pixels) { Name = name, Wrap = wrap };
    }
}
