using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Takes a picture that was finished here to the window. It is kept as software drawing keeps the window: blue
/// first, and from the top. Only then is it copied; otherwise each pixel would be drawn, which takes twenty times as long.
/// </summary>
internal sealed unsafe class SentPicture : IDisposable
{
    /// <summary>So many rows are worked out in one go.</summary>
    public const int Band = 16;

    /// <summary>So many bands at least are sent in one go, while others are still being worked out.</summary>
    private const int Together = 6;

    private readonly GL gl;
    private readonly uint texture, target;
    private readonly bool[] isDone;

    /// <summary>So many bands are with the device.</summary>
    private int sent;

    public SentPicture(GL gl, int width, int height)
    {
        (this.gl, Width, Height) = (gl, width, height);
        Pixels = new uint[width * height];
        Bands = [.. Enumerable.Range(0, (height + Band - 1) / Band)];
        isDone = new bool[Bands.Count];
        SendSome = () => Send(Together);
        texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        // With a size named for its parts, the device would take red first.
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba, (uint)width, (uint)height, 0, PixelFormat.Bgra, PixelType.UnsignedByte, null);
        gl.SmoothAndClamp(TextureTarget.Texture2D);
        target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
    }

    public int Width { get; }

    public int Height { get; }

    public uint[] Pixels { get; }

    /// <summary>All of them, from the top.</summary>
    public List<int> Bands { get; }

    /// <summary>Gives the device what is done, if that is worth it.</summary>
    public Action SendSome { get; }

    public void Begin()
    {
        Array.Clear(isDone);
        sent = 0;
    }

    /// <summary>A band's pixels are all there. Called on any thread.</summary>
    public void Finish(int band) => Volatile.Write(ref isDone[band], true);

    /// <summary>Shows it on a target of the same size, once all is done.</summary>
    public void Show(uint on)
    {
        Send(least: 1);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, target);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, on);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, Height, Width, 0, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    private void Send(int least)
    {
        var end = sent;
        while (end < Bands.Count && Volatile.Read(ref isDone[end]))
            end++;
        if (end - sent < least)
            return;
        var (first, rows) = (sent * Band, Math.Min(end * Band, Height) - sent * Band);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        fixed (uint* pixels = &Pixels[first * Width])
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, first, (uint)Width, (uint)rows, PixelFormat.Bgra, PixelType.UnsignedByte, pixels);
        sent = end;
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(texture);
    }
}
