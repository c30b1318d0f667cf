using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Bloom and tone mapping, from the picture to the window.</summary>
public sealed partial class SceneRenderer
{
    private const float BloomStrength = 1.1f;

    /// <summary>The bloom is gathered at a quarter of the picture's size, then at three ever smaller ones, which the shader adds up at once.</summary>
    private static readonly int[] bloomParts = [4, 8, 16, 32];

    private readonly uint emptyVertices;
    private readonly List<Picture> blooms = [];
    private Picture? smaller;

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
            Bind(Units.Glow, blooms[0].Texture);
        shader.Set("glowStrength", BloomStrength);
        shader.Set("brightness", stage.Quality.Brightness);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        if (isSmaller)
            smaller!.EnlargeTo(0, context.Width, context.Height);
    }

    private void DrawBloom(Picture picture)
    {
        Resize(picture);
        var source = picture.Texture;
        for (var i = 0; i < blooms.Count; i++)
        {
            Use("full.vert", "bloom.frag", i == 0 ? "FIRST" : "");
            Bind(Units.Source, source);
            blooms[i].Use();
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
            source = blooms[i].Texture;
        }
        // The smaller ones are added to the largest: a wide, soft glow. All at once, because each picture that is begun takes time.
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        Use("full.vert", "bloom.frag", "ALL");
        Bind(Units.Source, blooms[1].Texture);
        Bind(Units.Glow, blooms[2].Texture);
        Bind(Units.Wide, blooms[3].Texture);
        blooms[0].Use();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.Blend);
    }

    private void Resize(Picture picture)
    {
        if (blooms.Count > 0 && blooms[0].Width == Part(picture.Width, 0) && blooms[0].Height == Part(picture.Height, 0))
            return;
        foreach (var old in blooms)
            old.Dispose();
        blooms.Clear();
        for (var i = 0; i < bloomParts.Length; i++)
            blooms.Add(new Picture(gl, Part(picture.Width, i), Part(picture.Height, i), hasDepth: false));

        static int Part(int size, int at) => Math.Max(1, size / bloomParts[at]);
    }
}
