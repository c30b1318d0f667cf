/*
 * Pairs a colour texture with a framebuffer, and on request a depth buffer, so that cameras can
 * draw into it and later passes can read the result. The constructor makes the device objects; Use
 * then directs drawing here, and CopyTo hands the colours on. The objects belong to the instance
 * until Dispose deletes them, the texture included, so nobody may keep its number longer.
 */
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// A texture that cameras draw on. It has one sample a pixel: software drawing skips hidden surfaces only then,
/// and edges are smoothed afterwards.
/// </summary>
internal sealed unsafe class Picture : IDisposable
{
    private readonly GL gl;
    private readonly uint target, depths;

    /// <summary>
    /// Leaves the new framebuffer and texture bound, so callers must bind their own target again
    /// before drawing elsewhere.
    /// </summary>
    public Picture(GL gl, int width, int height, bool hasDepth = true)
    {
        (this.gl, Width, Height) = (gl, width, height);
        Texture = gl.GenTexture();
        MakeTexture(gl, Texture, width, height);
        target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, Texture, 0);
        // Here depths stays 0, by which Dispose knows that there is no renderbuffer to delete.
        if (!hasDepth)
            return;
        depths = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depths);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer, depths);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Texture { get; }

    /// <summary>Makes this the place where things are drawn.</summary>
    public void Use()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        // The viewport doesn't follow the framebuffer by itself. Whoever wants a smaller area sets
        // it after this call, as WarmUp does with its single pixel.
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Copies the colours onto another target of the same size.</summary>
    public void CopyTo(uint other)
    {
        // Reading and drawing stay bound to different framebuffers afterwards, until Use binds
        // both to this one again.
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, target);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(Texture);
        if (depths != 0)
            gl.DeleteRenderbuffer(depths);
    }

    /// <summary>Gives a texture its size, smooth and without repetition.</summary>
    public static void MakeTexture(GL gl, uint texture, int width, int height, InternalFormat format = InternalFormat.Rgba8)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        // Null only reserves memory: the pixels are undefined until something is drawn or cleared.
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        // The default filter expects mipmaps; with level 0 alone, the texture would be incomplete
        // and couldn't be sampled.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
    }
}
