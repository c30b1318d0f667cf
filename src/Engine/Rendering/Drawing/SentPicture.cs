using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Takes a picture that was worked out beside the device to the window. It is kept as software drawing keeps the window: blue
/// first, and from the top. Only then is it copied; otherwise each pixel would be drawn, which takes twenty times as long.
/// </summary>
internal sealed unsafe class SentPicture : IDisposable
{
    private readonly GL gl;
    private readonly int width, height;
    private readonly uint texture, target;

    public SentPicture(GL gl, int width, int height)
    {
        (this.gl, this.width, this.height) = (gl, width, height);
        texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        // With a size named for its parts, the device would take red first.
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba, (uint)width, (uint)height, 0, PixelFormat.Bgra, PixelType.UnsignedByte, null);
        gl.SmoothAndClamp(TextureTarget.Texture2D);
        target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
    }

    /// <param name="first">The first of the rows, from the top.</param>
    public void Write(uint* pixels, int first, int rows)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, first, (uint)width, (uint)rows, PixelFormat.Bgra, PixelType.UnsignedByte, pixels);
    }

    /// <summary>Shows it on a target of any size.</summary>
    public void Show(uint on, int across, int up)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, target);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, on);
        gl.BlitFramebuffer(0, 0, width, height, 0, up, across, 0, ClearBufferMask.ColorBufferBit,
            (across, up) == (width, height) ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(texture);
    }
}
