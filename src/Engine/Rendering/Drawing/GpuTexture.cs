/*
 * Keeps one OpenGL texture in step with a Texture in memory. The constructor uploads the pixels
 * and remembers their version; Refresh uploads again only when that version has changed. Uploading
 * and building mipmaps both bind the texture to whichever unit is active, so callers choose the
 * unit first.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The graphics context's copy of a texture. It goes when nothing refers to the texture any more.</summary>
internal sealed unsafe class GpuTexture : IGpuResource
{
    private readonly GraphicsContext context;
    private int version;

    public GpuTexture(GraphicsContext context, Texture texture)
    {
        this.context = context;
        Handle = context.Gl.GenTexture();
        Upload(texture);
    }

    /// <summary>
    /// Finalizers run on a thread of their own, where the OpenGL context is not current. So this
    /// only hands itself to the context, and the deleting is done in Delete.
    /// </summary>
    ~GpuTexture() => context.Abandon(this);

    public uint Handle { get; }

    /// <summary>What 2D drawing uses, once the texture has been drawn on that way.</summary>
    public SKSurface? Surface { get; set; }

    /// <summary>The same for textures that 2D drawing shows.</summary>
    public SKImage? Picture { get; set; }

    public bool Fits(GraphicsContext wanted) => context == wanted;

    public void Delete(GL gl)
    {
        Surface?.Dispose();
        Picture?.Dispose();
        gl.DeleteTexture(Handle);
    }

    public void Refresh(Texture texture)
    {
        if (version != texture.Version)
            Upload(texture);
    }

    public void BuildMipmaps(Texture texture)
    {
        // Only smooth textures are shown with a filter that reads mipmaps.
        if (texture.Filter != TextureFilter.Smooth)
            return;
        context.Gl.BindTexture(TextureTarget.Texture2D, Handle);
        context.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    private void Upload(Texture texture)
    {
        var gl = context.Gl;
        version = texture.Version;
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        // Rows of four-byte pixels always end on a multiple of 4: three pixels take 12 bytes, with
        // no padding.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        fixed (byte* pixels = texture.Pixels)
        {
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
        var smooth = texture.Filter == TextureFilter.Smooth;
        var wrap = (int)(texture.Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter,
            (int)(smooth ? GLEnum.Linear : GLEnum.Nearest));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
            (int)(smooth ? GLEnum.LinearMipmapNearest : GLEnum.Nearest));
        // The smooth filter needs all smaller levels, and TexImage2D replaced only level 0.
        // Without this they would be missing or show old pixels.
        BuildMipmaps(texture);
    }
}
