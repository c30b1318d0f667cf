using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Bloom and tone mapping, from the picture to the window.</summary>
public sealed partial class SceneRenderer
{
    private const float BloomStrength = 1.1f;

    private readonly uint emptyVertices;
    private Bloom? bloom;
    private Picture? smaller;

    /// <summary>The last picture and where it was seen from, while its glow is still to be drawn.</summary>
    private (Picture Picture, Eye Eye)? glowing;

    private void Finish(Picture picture)
    {
        Times.Begin("finish");
        gl.Disable(EnableCap.DepthTest);
        picture.Finish();
        gl.BindVertexArray(emptyVertices);
        var hasBloom = stage.Quality.HasBloom;
        var seenFrom = player == null ? eye : Eye.Of(player);
        if (hasBloom)
            PrepareBloom(picture, seenFrom);
        var isSmaller = picture.Width != context.Width || picture.Height != context.Height;
        if (isSmaller)
        {
            // Finished in its own size, as enlarged steps can't be smoothed any more.
            if (smaller == null || smaller.Width != picture.Width || smaller.Height != picture.Height)
            {
                smaller?.Dispose();
                smaller = new Picture(gl, picture.Width, picture.Height, hasDepth: false);
            }
            smaller.Use();
        }
        else
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Viewport(0, 0, (uint)context.Width, (uint)context.Height);
        }
        var isSmoothed = stage.Quality.EdgeSamples > 0 && picture.SampleCount == 1;
        var shader = Use("full.vert", "finish.frag", (isSmoothed, isSmaller, hasBloom) switch
        {
            (false, _, false) => "",
            (false, _, true) => "GLOWING",
            (true, false, false) => "SMOOTH",
            (true, false, true) => "SMOOTH GLOWING",
            (true, true, false) => "SMOOTH SMALLER",
            (true, true, true) => "SMOOTH SMALLER GLOWING",
        });
        shader.Set("texel", new Vector2(1f / picture.Width, 1f / picture.Height));
        shader.Set("looks", 4);
        Bind(Units.Source, picture.Texture);
        if (hasBloom)
        {
            Bind(Units.Glow, bloom!.Texture);
            shader.Set("glowWidth", bloom.Width);
            shader.Set("glowMoved", bloom.WayTo(seenFrom));
        }
        shader.Set("glowStrength", BloomStrength);
        shader.Set("brightness", stage.Quality.Brightness);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        if (isSmaller)
            smaller!.EnlargeTo(0, context.Width, context.Height);
    }

    /// <summary>
    /// Software drawing would have to wait until the picture is finished, and then for its glow. So the glow of the last one is
    /// moved to where it belongs now, and this one's is drawn when the next picture begins and there is nothing else to do yet.
    /// </summary>
    private void PrepareBloom(Picture picture, in Eye seenFrom)
    {
        if (bloom?.PictureWidth != picture.Width || bloom.PictureHeight != picture.Height)
        {
            bloom?.Dispose();
            bloom = new Bloom(gl, picture.Width, picture.Height);
        }
        if (context.IsSoftware && bloom.Suits(seenFrom, world.Time.RealDelta))
            glowing = (picture, seenFrom);
        else
            DrawBloom(picture, seenFrom);
    }

    private void DrawLastBloom()
    {
        if (glowing is not { } last)
            return;
        glowing = null;
        if (!bloom!.Suits(last.Eye, world.Time.RealDelta))
            return;
        Times.Begin("bloom");
        gl.Disable(EnableCap.DepthTest);
        gl.BindVertexArray(emptyVertices);
        DrawBloom(last.Picture, last.Eye);
        gl.Flush();
    }

    private void DrawBloom(Picture picture, in Eye seenFrom) =>
        bloom!.Draw(picture, seenFrom, world.Time.RealDelta, Find("full.vert", "bloom.frag", "NEAR"), Find("full.vert", "bloom.frag"));
}
