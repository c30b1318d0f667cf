using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>How far away everything on a picture is, as a texture that shaders can read.</summary>
internal sealed unsafe class DepthCopy : IDisposable
{
    private readonly GL gl;
    private readonly uint target;

    public DepthCopy(GL gl, int width, int height)
    {
        (this.gl, Width, Height) = (gl, width, height);
        Texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)width, (uint)height, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.SmoothAndClamp(TextureTarget.Texture2D, GLEnum.Nearest);
        // The edge of a thing is no place between it and what lies behind.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
        target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            TextureTarget.Texture2D, Texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Texture { get; }

    /// <summary>Copies from the target that is in use.</summary>
    public void Take(uint from)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(Texture);
    }
}
