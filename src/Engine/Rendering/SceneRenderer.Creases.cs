using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Little light gets into corners and under things. Fixed things have that in the light map, roughly; here it is
/// found anew for each pixel, for things that move too, from how far away everything around it is.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>The player's picture while it is drawn, when its corners are to be darkened.</summary>
    private Picture? creased;

    private DepthCopy? depths;
    private Picture? creases;

    /// <summary>Darkens what the camera has drawn so far. See-through things come later and lie over it.</summary>
    private void DrawCreases(Camera camera, Picture picture)
    {
        Times.Begin("creases");
        if (depths?.Width != picture.Width || depths.Height != picture.Height)
        {
            depths?.Dispose();
            creases?.Dispose();
            depths = new DepthCopy(gl, picture.Width, picture.Height);
            creases = new Picture(gl, Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2), hasDepth: false);
        }
        depths.Take(picture.Target);
        gl.Disable(EnableCap.DepthTest);
        gl.BindVertexArray(emptyVertices);
        var projection = camera.Projection;
        creases!.Use();
        UseForCreases("FIND", camera, projection);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);

        picture.Use();
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.Zero, BlendingFactor.SrcColor, BlendingFactor.Zero, BlendingFactor.One);
        var shader = UseForCreases("", camera, projection);
        shader.Set("texel", new Vector2(1f / creases.Width, 1f / creases.Height));
        Bind(Units.Glow, creases.Texture);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.DepthTest);
    }

    private ShaderProgram UseForCreases(string part, Camera camera, in Matrix4x4 projection)
    {
        var shader = Use("full.vert", "creases.frag", part);
        shader.Set("lens", new Vector4(1 / projection.M11, 1 / projection.M22, camera.NearPlane, camera.FarPlane));
        Bind(Units.Source, depths!.Texture);
        return shader;
    }
}
