using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A copy of the picture's depth, as a texture for shaders.</summary>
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
        // No interpolation between a thing's edge and what is behind it.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
        target = gl.MakeDepthTarget(Texture);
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
