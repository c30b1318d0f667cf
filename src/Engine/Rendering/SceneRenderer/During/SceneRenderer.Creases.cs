using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Ambient occlusion: darkens corners and what is below things. Fixed things have a coarse one in the light map; this one is
/// computed for each pixel from the depths around it, also for things that move.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>In metres. What is further away has no dark corners, nor has anything that is smoothed together with it.</summary>
    private const float CreaseReach = 20;

    /// <summary>The player's picture while it is being drawn, if it gets ambient occlusion.</summary>
    private Picture? creased;

    private Picture? creases, smoothedCreases;

    /// <summary>Darkens what was drawn so far. Transparent things are drawn later.</summary>
    private void DrawCreases(Camera camera, Picture picture)
    {
        Times.Begin("creases");
        if (creases?.Width != Math.Max(1, picture.Width / 2) || creases.Height != Math.Max(1, picture.Height / 2))
        {
            creases?.Dispose();
            smoothedCreases?.Dispose();
            creases = new Picture(gl, Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2), hasDepth: false);
            smoothedCreases = new Picture(gl, creases.Width, creases.Height, hasDepth: false);
        }
        picture.FinishDepths();
        gl.Disable(EnableCap.DepthTest);
        gl.BindVertexArray(emptyVertices);
        creases.Use();
        UseForCreases("FIND", camera, picture);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        SmoothCreases(creases, smoothedCreases!, Vector2.UnitX);
        SmoothCreases(smoothedCreases!, creases, Vector2.UnitY);

        if (software == null)
        {
            picture.UseFlat();
        }
        else
        {
            picture.Use();
            software.KeepNear(camera, CreaseReach);
        }
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.Zero, BlendingFactor.SrcColor, BlendingFactor.Zero, BlendingFactor.One);
        UseForCreases("", camera, picture);
        Bind(Units.Glow, creases.Texture);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.Blend);
        gl.DepthRange(0, 1);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.Enable(EnableCap.DepthTest);
        picture.Use();
    }

    private void SmoothCreases(Picture from, Picture to, Vector2 along)
    {
        to.Use();
        Use("full.vert", "creases.frag", "SMOOTH").Set("along", along);
        Bind(Units.Glow, from.Texture);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    private void UseForCreases(string part, Camera camera, Picture picture)
    {
        var projection = camera.Projection;
        float nearest = 1 / camera.NearPlane, furthest = 1 / camera.FarPlane;
        var shader = Use("full.vert", "creases.frag", part);
        shader.Set("lens", new Vector4(1 / projection.M11, 1 / projection.M22, nearest, nearest - furthest));
        shader.Set("looks", 12);
        Bind(Units.Source, picture.Depths);
    }
}
