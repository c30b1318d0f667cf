/*
 * Pairs a texture with a framebuffer that draws into it; Use directs drawing there, and other code
 * reads the result through Texture.
 */
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A texture to draw on, without depth.</summary>
internal sealed class FlatPicture : IDisposable
{
    private readonly GL gl;
    private readonly uint target;

    public FlatPicture(GL gl, int width, int height)
    {
        (this.gl, Width, Height) = (gl, width, height);
        Texture = gl.GenTexture();
        Picture.MakeTexture(gl, Texture, width, height);
        target = gl.GenFramebuffer();
        // Attaching works on the bound framebuffer, and it stays bound afterwards: whoever makes a
        // picture must choose their own target again before drawing.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, Texture, 0);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Texture { get; }

    public void Use()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        // The viewport is not part of a framebuffer, so it is set with each change.
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(Texture);
    }
}
