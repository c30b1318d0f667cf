using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>Bloom and tone mapping, from the picture to the window.</summary>
public sealed partial class SceneRenderer
{
    private const float BloomStrength = 1.1f;

    /// <summary>The bloom is gathered at a quarter of the picture's size, then at ever smaller ones.</summary>
    private static readonly int[] bloomParts = [4, 8, 16, 32];

    private readonly uint emptyVertices;
    private readonly List<Picture> blooms = [];

    private void Finish(Picture picture)
    {
        Times.Begin("finish");
        gl.Disable(EnableCap.DepthTest);
        picture.Finish();
        gl.BindVertexArray(emptyVertices);
        var hasBloom = stage.Quality.HasBloom;
        if (hasBloom)
            DrawBloom(picture);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)context.Width, (uint)context.Height);
        var isExact = picture.Width == context.Width && picture.Height == context.Height;
        var shader = Use("full.vert", "finish.frag", stage.Quality.EdgeSamples == 0 || picture.SampleCount > 1 ? "" : isExact ? "SMOOTH EXACT" : "SMOOTH");
        shader.Set("texel", new Vector2(1f / picture.Width, 1f / picture.Height));
        shader.Set("looks", 4);
        Bind(Units.Source, picture.Texture);
        Bind(Units.Glow, hasBloom ? blooms[0].Texture : picture.Texture);
        shader.Set("glowStrength", hasBloom ? BloomStrength : 0f);
        shader.Set("brightness", stage.Quality.Brightness);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    private void DrawBloom(Picture picture)
    {
        Resize(picture);
        var source = picture.Texture;
        var texel = new Vector2(1f / picture.Width, 1f / picture.Height);
        for (var i = 0; i < blooms.Count; i++)
        {
            var shader = Use("full.vert", "bloom.frag", i == 0 ? "FIRST" : "");
            shader.Set("texel", texel);
            Bind(Units.Source, source);
            blooms[i].Use();
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
            source = blooms[i].Texture;
            texel = new Vector2(1f / blooms[i].Width, 1f / blooms[i].Height);
        }
        // Back up again, each size added to the next larger one: a wide, soft glow.
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        for (var i = blooms.Count - 1; i > 0; i--)
        {
            var shader = Use("full.vert", "bloom.frag");
            shader.Set("texel", new Vector2(0.5f / blooms[i].Width, 0.5f / blooms[i].Height));
            Bind(Units.Source, blooms[i].Texture);
            blooms[i - 1].Use();
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }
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
