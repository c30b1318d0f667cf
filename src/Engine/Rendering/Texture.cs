using System.IO.Compression;
using SkiaSharp;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

public enum TextureWrap { Repeat, Clamp }

public enum TextureFilter { Smooth, Pixelated }

/// <summary>
/// A picture that materials show. It is plain data that never changes; whatever draws keeps its own copy beside it. The first row
/// of pixels is the top, and texture coordinates start there: (0, 0) is the top left corner.
/// </summary>
[Shared]
public class Texture
{
    private const int MostPixels = 1 << 26;

    /// <summary>In bytes. Smaller ones are not worth packing.</summary>
    private const int LeastPacked = 1 << 16;

    private Vector3? averageLight;
    private (Texture Bumps, Texture? Relief)? relief;

    /// <summary>Null when they are packed, or made whenever they are needed.</summary>
    private byte[]? pixels;

    /// <summary>The same in a fifth of the memory.</summary>
    private byte[]? packed;

    /// <summary>For a texture that would only repeat what is in memory already.</summary>
    private readonly Func<byte[]>? make;

    /// <summary>Four bytes a pixel: red, green, blue, alpha (not multiplied in).</summary>
    public Texture(int width, int height, byte[] pixels)
        : this(width, height)
    {
        if (pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}");
        this.pixels = pixels;
    }

    private Texture(int width, int height, Func<byte[]> make)
        : this(width, height) => this.make = make;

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
    /// maps, and slow in software drawing.
    /// </summary>
    public bool FadesAway { get; init; } = true;

    /// <summary>So many times as fine as usual where it is seen smaller than it is, as a logarithm of 2: letters stay crisp.</summary>
    public float Crispness { get; init; }

    /// <summary>The pixels; null when the picture only exists where it is drawn.</summary>
    public byte[]? Pixels => pixels ?? make?.Invoke() ?? Unpack();

    /// <summary>Whether the device's copy can be made again at any time.</summary>
    internal bool CanBeSent => pixels != null || packed != null || make != null;

    /// <summary>What the graphics context keeps for this texture.</summary>
    internal GpuTexture? Gpu { get; set; }

    /// <summary>The colour it has from far away, as an amount of light.</summary>
    internal Vector3 AverageLight => averageLight ??= FindAverage();

    /// <summary>
    /// Combines a grey texture and its normal map in one, which is faster: brightness, the normal's x and y, smoothness.
    /// Null for coloured textures.
    /// </summary>
    internal Texture? WithBumps(Texture bumps)
    {
        if (relief is not { } known || known.Bumps != bumps)
            relief = known = (bumps, MakeRelief(bumps));
        return known.Relief;
    }

    private Texture? MakeRelief(Texture bumps) =>
        (Width, Height, Wrap, Filter) == (bumps.Width, bumps.Height, bumps.Wrap, bumps.Filter) && Combine(Pixels, bumps.Pixels) is { } both
            ? new Texture(Width, Height, both) { Name = $"{Name} with bumps", Wrap = Wrap, Filter = Filter, FadesAway = FadesAway }
            : null;

    /// <summary>A surface and its normal map. Grey ones share their pixels with the texture that combines them.</summary>
    internal static (Texture Colour, Texture Bumps) Surface(string name, int width, int height, byte[] colour, byte[] normal)
    {
        if (Combine(colour, normal) is not { } both)
            return (new Texture(width, height, colour) { Name = name }, new Texture(width, height, normal) { Name = name + " bumps", FadesAway = false });
        var relief = new Texture(width, height, both) { Name = name + " with bumps" };
        var grey = new Texture(width, height, () => Pick(relief.Pixels!, 0, 0, 0, 3)) { Name = name };
        // Nobody reads the third part of a normal: it follows from the others.
        var bumps = new Texture(width, height, () => Pick(relief.Pixels!, 1, 2, 2, 3)) { Name = name + " bumps", FadesAway = false };
        grey.relief = (bumps, relief);
        return (grey, bumps);
    }

    /// <summary>Null when there are colours.</summary>
    private static byte[]? Combine(byte[]? colour, byte[]? normal)
    {
        if (colour == null || normal == null)
            return null;
        for (var i = 0; i < colour.Length; i += 4)
        {
            if (colour[i] != colour[i + 1] || colour[i] != colour[i + 2])
                return null;
        }
        var both = new byte[colour.Length];
        for (var i = 0; i < both.Length; i += 4)
            (both[i], both[i + 1], both[i + 2], both[i + 3]) = (colour[i], normal[i], normal[i + 1], colour[i + 3]);
        return both;
    }

    private static byte[] Pick(byte[] both, int red, int green, int blue, int alpha)
    {
        var picked = new byte[both.Length];
        for (var i = 0; i < both.Length; i += 4)
            (picked[i], picked[i + 1], picked[i + 2], picked[i + 3]) = (both[i + red], both[i + green], both[i + blue], both[i + alpha]);
        return picked;
    }

    /// <summary>Keeps the pixels, which nobody needs for now, in less memory. Any thread may ask for them meanwhile.</summary>
    internal void Pack()
    {
        if (pixels is not { Length: >= LeastPacked } all)
            return;
        var room = new byte[all.Length / 2];
        if (!BrotliEncoder.TryCompress(all, room, out var length, quality: 0, window: 18))
            return;
        Volatile.Write(ref packed, room[..length]);
        Volatile.Write(ref pixels, null);
    }

    private byte[]? Unpack()
    {
        if (packed == null)
            return null;
        var all = new byte[Width * Height * 4];
        BrotliDecoder.TryDecompress(packed, all, out _);
        return all;
    }

    private Vector3 FindAverage()
    {
        if (Pixels is not { } all)
            return new Vector3(0.3f);
        var sum = Vector3.Zero;
        var step = Math.Max(1, all.Length / 4 / 1024);
        var count = 0;
        for (var i = 0; i + 3 < all.Length; i += step * 4, count++)
            sum += LightMaths.ToLight(Colour.FromBytes(all[i], all[i + 1], all[i + 2]));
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
