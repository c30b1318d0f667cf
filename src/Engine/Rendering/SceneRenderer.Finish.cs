using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Bloom and tone mapping, from the picture to the window.</summary>
public sealed partial class SceneRenderer
{
    private const float BloomStrength = 1.1f;

    /// <summary>The bloom is gathered at this part of the picture's size.</summary>
    private const int BloomPart = 4;

    /// <summary>
    /// Three wider ones are added to it, ever smaller: their part of the picture's size, and how many looks in each direction
    /// they take at the first one.
    /// </summary>
    private static readonly (int Part, int Looks)[] wideBlooms = [(8, 2), (16, 5), (32, 11)];

    private readonly uint emptyVertices;
    private readonly Vector4[] widePlaces = new Vector4[wideBlooms.Length];
    private Picture? bloom, wideBloom, smaller;

    private void Finish(Picture picture)
    {
        Times.Begin("finish");
        gl.Disable(EnableCap.DepthTest);
        picture.Finish();
        gl.BindVertexArray(emptyVertices);
        var hasBloom = stage.Quality.HasBloom;
        if (hasBloom)
            DrawBloom(picture);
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
            Bind(Units.Glow, bloom!.Texture);
        shader.Set("glowStrength", BloomStrength);
        shader.Set("brightness", stage.Quality.Brightness);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        if (isSmaller)
            smaller!.EnlargeTo(0, context.Width, context.Height);
    }

    private void DrawBloom(Picture picture)
    {
        var (width, height) = (Math.Max(1, picture.Width / BloomPart), Math.Max(1, picture.Height / BloomPart));
        if (bloom?.Width != width || bloom.Height != height)
            ResizeBloom(width, height);
        Use("full.vert", "bloom.frag", "FIRST");
        Bind(Units.Source, picture.Texture);
        bloom!.Use();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);

        // The wide ones lie side by side on one picture, because each picture that is begun takes time.
        var shader = Use("full.vert", "bloom.frag");
        Bind(Units.Source, bloom.Texture);
        wideBloom!.Use();
        for (var i = 0; i < wideBlooms.Length; i++)
        {
            var place = widePlaces[i];
            gl.Viewport((int)place.X, (int)place.Y, (uint)place.Z, (uint)place.W);
            shader.Set("looks", wideBlooms[i].Looks);
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }

        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        var size = new Vector4(wideBloom.Width, wideBloom.Height, wideBloom.Width, wideBloom.Height);
        Use("full.vert", "bloom.frag", "ALL").Set("parts", [widePlaces[0] / size, widePlaces[1] / size, widePlaces[2] / size]);
        Bind(Units.Source, wideBloom.Texture);
        bloom.Use();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.Blend);
    }

    private void ResizeBloom(int width, int height)
    {
        bloom?.Dispose();
        wideBloom?.Dispose();
        bloom = new Picture(gl, width, height, hasDepth: false);
        var across = 0;
        for (var i = 0; i < wideBlooms.Length; i++)
        {
            var smaller = wideBlooms[i].Part / BloomPart;
            widePlaces[i] = new Vector4(across, 0, Math.Max(1, width / smaller), Math.Max(1, height / smaller));
            across += (int)widePlaces[i].Z;
        }
        wideBloom = new Picture(gl, across, (int)widePlaces[0].W, hasDepth: false);
    }
}
