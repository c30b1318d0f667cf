using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// A texture for a camera's picture, optionally with several samples for each pixel. Software drawing is only fast
/// with one sample, so it uses a filter for smooth edges instead.
/// </summary>
internal sealed unsafe class Picture : IDisposable
{
    private readonly GL gl;
    private readonly uint target, flatTarget, samplesTarget, samples, sampleDepths;

    public Picture(GL gl, int width, int height, bool hasDepth = true, int sampleCount = 1)
    {
        (this.gl, Width, Height, SampleCount) = (gl, width, height, sampleCount);
        Texture = gl.GenTexture();
        MakeTexture(gl, Texture, width, height);
        if (hasDepth)
            flatTarget = MakeTarget();
        target = MakeTarget();
        if (hasDepth)
        {
            Depths = MakeDepths();
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Depths, 0);
        }
        if (sampleCount > 1)
        {
            samplesTarget = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, samplesTarget);
            samples = Attach(FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
            if (hasDepth)
                sampleDepths = Attach(FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);
        }
    }

    public int SampleCount { get; }

    public int Width { get; }

    public int Height { get; }

    public uint Texture { get; }

    /// <summary>How far away things are. With several samples it holds only what <see cref="FinishDepths"/> brought there.</summary>
    public uint Depths { get; }

    private uint Target => SampleCount > 1 ? samplesTarget : target;

    /// <summary>The last frame in which it was used.</summary>
    public long LastFrame { get; set; }

    /// <summary>Makes this the place where things are drawn.</summary>
    public void Use()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>The same for what reads <see cref="Depths"/>, which must not be drawn on meanwhile.</summary>
    public void UseFlat()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, SampleCount > 1 ? samplesTarget : flatTarget);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void FinishDepths()
    {
        if (SampleCount > 1)
            Copy(samplesTarget, target, Width, Height, ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Resolves the samples, if there are several.</summary>
    public void Finish()
    {
        if (SampleCount > 1)
            Copy(samplesTarget, target, Width, Height);
    }

    /// <summary>Reads the colours of some rows, once they are drawn.</summary>
    public void Read(uint* pixels, int first, int rows)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, target);
        gl.ReadPixels(0, first, (uint)Width, (uint)rows, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    /// <summary>Copies the colours onto another target of the same size.</summary>
    public void CopyTo(uint other) => Copy(target, other, Width, Height);

    /// <summary>Copies the colours onto a larger target, or one of half the size.</summary>
    public void ScaleTo(uint other, int width, int height) => Copy(target, other, width, height);

    private void Copy(uint from, uint to, int width, int height, ClearBufferMask what = ClearBufferMask.ColorBufferBit)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, width, height, what,
            (width, height) == (Width, Height) ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(Texture);
        // Those that were never made are number 0, which is ignored.
        gl.DeleteFramebuffer(flatTarget);
        gl.DeleteTexture(Depths);
        gl.DeleteFramebuffer(samplesTarget);
        gl.DeleteRenderbuffer(samples);
        gl.DeleteRenderbuffer(sampleDepths);
    }

    private uint MakeTarget()
    {
        var made = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, made);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Texture, 0);
        return made;
    }

    private uint MakeDepths()
    {
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)Width, (uint)Height, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        // No interpolation between a thing's edge and what is behind it.
        gl.SmoothAndClamp(TextureTarget.Texture2D, GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
        return texture;
    }

    private uint Attach(FramebufferAttachment place, InternalFormat format)
    {
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        if (SampleCount > 1)
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)SampleCount, format, (uint)Width, (uint)Height);
        else
            gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    /// <summary>Gives a texture its size, smooth and without repetition.</summary>
    public static void MakeTexture(GL gl, uint texture, int width, int height, InternalFormat format = InternalFormat.Rgba8)
    {
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        gl.SmoothAndClamp(TextureTarget.Texture2D);
    }
}
