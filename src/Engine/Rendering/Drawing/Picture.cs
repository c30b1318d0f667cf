using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// What cameras draw on. Each pixel has several samples, which keeps edges smooth at a low price, also without a
/// graphics card; <see cref="Finish"/> brings them together into a texture.
/// </summary>
internal sealed unsafe class Picture(GL gl, int width, int height, int samples) : IDisposable
{
    private readonly uint drawn = gl.GenFramebuffer();
    private readonly uint colours = gl.GenRenderbuffer();
    private readonly uint depths = gl.GenRenderbuffer();
    private readonly uint finished = gl.GenFramebuffer();
    private bool isMade;

    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Samples { get; } = samples;

    public uint Texture { get; } = gl.GenTexture();

    /// <summary>Makes this the place where things are drawn.</summary>
    public void Use()
    {
        if (!isMade)
            Make();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, drawn);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void Finish() => CopyTo(finished);

    public void CopyTo(uint target)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, drawn);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(drawn);
        gl.DeleteFramebuffer(finished);
        gl.DeleteRenderbuffer(colours);
        gl.DeleteRenderbuffer(depths);
        gl.DeleteTexture(Texture);
    }

    private void Make()
    {
        isMade = true;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, drawn);
        Attach(colours, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        Attach(depths, InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"Cannot draw on a picture of {Width} x {Height}");
        MakeTexture(gl, Texture, Width, Height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, finished);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, Texture, 0);
    }

    public static void MakeTexture(GL gl, uint texture, int width, int height)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
    }

    private void Attach(uint buffer, InternalFormat format, FramebufferAttachment place)
    {
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }
}
