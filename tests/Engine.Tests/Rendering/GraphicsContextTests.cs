/*
 * Runs GraphicsContext offscreen and reads the results back from the device. The tests cover 2D
 * and raw GL drawing on one context, the release of textures after garbage collection or after the
 * context is closed, and the message of a shader that does not compile. Each context is opened
 * through Graphics.Open and disposed by its test, and each Begin2D is ended before the next begins
 * or raw GL follows.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Tests.Rendering;

public sealed class GraphicsContextTests
{
    [Fact]
    public void Draws_in_2D_and_3D_on_one_context_without_a_display()
    {
        using var context = Graphics.Open(() => GraphicsContext.Offscreen(64, 32));
        context.Gl.ClearColor(0, 0, 1, 1);
        context.Gl.Clear(Silk.NET.OpenGL.ClearBufferMask.ColorBufferBit);
        var page = new RenderTexture(8, 8);
        context.Begin2D(page).Clear(SKColors.Lime);
        context.End2D();
        using (var paint = new SKPaint { Color = SKColors.Red })
            context.Begin2D().DrawRect(0, 0, 10, 10, paint);
        context.End2D();
        context.Gl.Enable(Silk.NET.OpenGL.EnableCap.ScissorTest);
        // GL counts rows from the bottom, so this is the lower right corner, 54 to 64 across. It
        // is the last pixel that turns green, so ReadPixels gives the top row first.
        context.Gl.Scissor(54, 0, 10, 10);
        context.Gl.ClearColor(0, 1, 0, 1);
        context.Gl.Clear(Silk.NET.OpenGL.ClearBufferMask.ColorBufferBit);

        var pixels = context.ReadPixels();
        Assert.Equal((64, 32), (context.Width, context.Height));
        Assert.Equal([255, 0, 0, 255], pixels[..4]);
        // Pixel 20 of the top row lies right of the red square, which ends at 10, and still has
        // the blue of the first clear.
        Assert.Equal([0, 0, 255, 255], pixels[(20 * 4)..(21 * 4)]);
        Assert.Equal([0, 255, 0, 255], pixels[^4..]);
    }

    [Fact]
    public void Textures_that_nobody_has_any_more_leave_nothing_on_the_device()
    {
        using var context = Graphics.Open(() => GraphicsContext.Offscreen(64, 32));
        (int Textures, int Targets) Count() => (Enumerable.Range(1, 200).Count(i => context.Gl.IsTexture((uint)i)),
            Enumerable.Range(1, 200).Count(i => context.Gl.IsFramebuffer((uint)i)));
        var before = Count();
        DrawOnTextures(context);
        // Without this the test would also pass if drawing had made no framebuffers at all.
        Assert.True(Count().Targets >= before.Targets + 20);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // Finalizers run on a thread of their own, where this context is not current, so the
        // counts are taken only after a Swap on this thread.
        context.Swap();
        var after = Count();
        // The last one may still lie on the stack.
        Assert.True(after.Textures <= before.Textures + 2 && after.Targets <= before.Targets + 2, $"{before} became {after}");
    }

    [Fact]
    public void What_was_drawn_can_be_released_after_the_window_is_closed()
    {
        var page = new RenderTexture(8, 8);
        using (var context = Graphics.Open(() => GraphicsContext.Offscreen(64, 32)))
        {
            context.Begin2D(page).Clear(SKColors.Lime);
            context.End2D();
        }
        page.ForgetDrawn();
        Assert.Null(page.Gpu);
    }

    /// <summary>
    /// Kept out of line so that its pages are not locals of the test, which would keep them alive
    /// through the collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void DrawOnTextures(GraphicsContext context)
    {
        for (var i = 0; i < 20; i++)
        {
            var page = new RenderTexture(8, 8);
            context.Begin2D(page).Clear(SKColors.Lime);
            context.End2D();
            context.Begin2D().DrawImage(context.PictureOf(page), 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
            context.End2D();
        }
    }

    /// <param name="switches">Names that spoil the text.</param>
    [Theory]
    [InlineData("vec3", "plain.vert (vec3): ")]
    [InlineData("main\tother", "plain.vert (main\tother) and plain.frag (main\tother): ")]
    public void A_faulty_shader_is_named_when_it_is_used(string switches, string expected)
    {
        using var context = Graphics.Open(() => GraphicsContext.Offscreen(8, 8));
        using var shader = new ShaderProgram(context.Gl, "plain.vert", "plain.frag", switches);
        // The constructor stands outside the check, so it must succeed even with faulty text; the
        // error may come only from Use.
        Assert.StartsWith(expected, Assert.Throws<InvalidOperationException>(shader.Use).Message);
    }
}
