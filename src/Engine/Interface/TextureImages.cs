using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>The pictures of textures whose pixels are in memory, for 2D drawing.</summary>
internal static class TextureImages
{
    private sealed record Entry(SKImage Image, int Version);

    private static readonly ConditionalWeakTable<Texture, Entry> known = [];

    /// <summary>Null for textures without pixels in memory.</summary>
    public static unsafe SKImage? Find(Texture texture)
    {
        if (known.TryGetValue(texture, out var entry) && entry.Version == texture.Version)
            return entry.Image;
        if (texture.Pixels is not { } all)
            return null;
        fixed (byte* pixels = all)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            var image = SKImage.FromPixelCopy(info, (nint)pixels);
            known.AddOrUpdate(texture, new Entry(image, texture.Version));
            return image;
        }
    }
}
