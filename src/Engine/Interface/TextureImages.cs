using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>The pictures of textures whose pixels are in memory, for 2D drawing.</summary>
internal static class TextureImages
{
    private static readonly ConditionalWeakTable<Texture, SKImage> known = [];

    /// <summary>Null for textures without pixels in memory.</summary>
    public static unsafe SKImage? Find(Texture texture)
    {
        if (known.TryGetValue(texture, out var image))
            return image;
        if (texture.Pixels is not { } all)
            return null;
        fixed (byte* pixels = all)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            image = SKImage.FromPixelCopy(info, (nint)pixels);
            known.AddOrUpdate(texture, image);
            return image;
        }
    }
}
