/*
 * Keeps a square depth texture and the framebuffer that draws into it, and frees both together.
 * Use must come before the shadow casters are drawn, as it binds and empties the map. Look needs
 * no map: it works out a light's matrix from its arguments alone.
 */
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A light's shadow map.</summary>
internal sealed unsafe class ShadowMap : IDisposable
{
    private readonly GL gl;
    private readonly uint target;

    public ShadowMap(GL gl, int side)
    {
        (this.gl, Side) = (gl, side);
        Texture = MakeTexture(gl, side);
        target = gl.MakeDepthTarget(Texture);
    }

    public int Side { get; }

    public uint Texture { get; }

    public void Use()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)Side, (uint)Side);
        // Depth writes must be on, or this clears nothing; an enabled scissor test would limit it.
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(Texture);
    }

    /// <summary>A depth texture with comparison and linear filtering.</summary>
    /// <param name="isRough">With 16 bits for each depth, in half the memory.</param>
    public static uint MakeTexture(GL gl, int side, bool isRough = false)
    {
        // Stays bound on return, and belongs to the caller, who must delete it.
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, isRough ? InternalFormat.DepthComponent16 : InternalFormat.DepthComponent24, (uint)side, (uint)side, 0,
            PixelFormat.DepthComponent, isRough ? PixelType.UnsignedShort : PixelType.UnsignedInt, null);
        gl.SmoothAndClamp(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        return texture;
    }

    /// <summary>From the world to what the lamp sees. A sun looks at the surroundings of the eye.</summary>
    public static Matrix4x4 Look(Light lamp, Vector3 eye, float distance)
    {
        if (lamp.Kind == LightKind.Directional)
        {
            // With a distance of 50, 50 metres sideways become 1, but along the light it takes
            // 100.
            var part = 1 / distance;
            return Camera.LookFrom(eye, lamp.Object.Rotation) * Matrix4x4.CreateScale(part, part, part / 2);
        }
        const float near = 0.1f;
        // The clamp keeps the tangent from zero and from growing without bound; 90 degrees give a
        // scale of 1.
        var scale = 1 / MathF.Tan(Math.Clamp(lamp.SpotAngle, 1, 170) / 2 * Angles.ToRadians);
        // Even with no range, the far plane stays beyond the near one, at 0.2.
        return Camera.LookFrom(lamp.Object.Position, lamp.Object.Rotation)
            * Camera.Project(scale, scale, near, MathF.Max(lamp.Range, near * 2));
    }
}
