using System.Diagnostics.CodeAnalysis;
using SkiaSharp;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Interface;

/// <summary>
/// Draws the pages. Those of the window are drawn on a layer that is only updated where something has
/// changed. Each frame, the layer is drawn over the 3D picture, followed by the immediate drawing.
/// </summary>
public sealed class InterfaceRenderer : IDisposable
{
    private readonly GraphicsContext graphics;
    private readonly Painter painter = new();
    private readonly Damage covered = new() { KeepsApart = true };
    private readonly SKPaint plain = new();
    private readonly ImmediatePainter immediate;
    private readonly InterfaceWarmUp warmUp;

    /// <summary>The immediate drawing as it was when the pages were last brought up to date.</summary>
    private readonly ImmediateDrawing drawing = new();

    /// <summary>Where the layer has changed since it was last read.</summary>
    private readonly Damage unread = new();

    private RenderTexture? layer;
    private LaidOver? laid;
    private bool hasPages;

    public InterfaceRenderer(GraphicsContext graphics)
    {
        this.graphics = graphics;
        painter.ImageOf = texture => TextureImages.Find(texture) ?? graphics.PictureOf(texture);
        immediate = new ImmediatePainter(painter);
        warmUp = new InterfaceWarmUp(graphics, painter);
    }

    /// <summary>Whether the pages were last drawn for the window's present size.</summary>
    [MemberNotNullWhen(true, nameof(layer))]
    public bool Fits => (layer?.Width, layer?.Height) == (graphics.Width, graphics.Height);

    /// <summary>
    /// Updates the pages on textures in the world, and the layer of those on the window. Call before drawing the 3D picture: what
    /// has changed after it would have to wait for all its pixels in software drawing.
    /// </summary>
    public void DrawAhead(World world)
    {
        Take(world.Interface);
        foreach (var page in world.Interface.WorldPages)
        {
            if (page.Texture is not { } texture)
                continue;
            if (page.IsLeft)
            {
                page.ForgetDrawn();
                continue;
            }
            if (texture.Gpu == null)
                page.Display.Invalidate();
            else if (page.Display.Damage.IsEmpty || !page.IsSeen)
                continue;
            page.Display.Draw(graphics.Begin2D(texture), painter);
            graphics.End2D();
        }
    }

    /// <summary>
    /// Brings a picture that was begun onto the window, with the pages over it, while the next one may be begun already. False if that
    /// can't be; then it is still to be ended, and the pages to be drawn.
    /// </summary>
    public bool ShowBeside(SceneRenderer scene)
    {
        // Immediate drawing is mostly a fade or a flash: all of it would have to be read each time.
        if (drawing.Commands.Count > 0 || !Fits || !scene.CanEndBeside())
            return false;
        if (laid?.Drawn != layer)
        {
            laid = new LaidOver(layer);
            unread.Add(new Rect(0, 0, layer.Width, layer.Height));
        }
        laid.Read(graphics, hasPages ? covered.Parts : [], unread.Parts);
        unread.Clear();
        scene.EndBeside(laid);
        return true;
    }

    /// <summary>Draws the pages of the window and the immediate drawing over what is there.</summary>
    public void Draw(World world)
    {
        Take(world.Interface);
        DrawOver();
    }

    /// <summary>The same as it was at <see cref="DrawAhead"/>, when the world has gone on since.</summary>
    public void DrawOver()
    {
        if (!hasPages && drawing.Commands.Count == 0)
            return;
        var canvas = graphics.Begin2D();
        canvas.ResetMatrix();
        immediate.Draw(canvas, drawing, graphics.Width, graphics.Height, isBelow: true);
        if (hasPages)
        {
            var picture = graphics.PictureOf(layer!);
            foreach (var part in covered.Parts)
                canvas.DrawImage(picture, Painter.ToSkia(part), Painter.ToSkia(part), new SKSamplingOptions(SKFilterMode.Nearest), plain);
        }
        immediate.Draw(canvas, drawing, graphics.Width, graphics.Height, isBelow: false);
        graphics.End2D();
    }

    public void Dispose()
    {
        painter.Dispose();
        plain.Dispose();
    }

    private void Take(InterfaceSystem pages)
    {
        UpdateLayer(pages.Screen);
        hasPages = pages.Screen.Shown.Count > 0;
        drawing.Take(pages.Immediate);
        if (hasPages || drawing.Commands.Count > 0)
            warmUp.Advance();
    }

    private void UpdateLayer(DisplayList screen)
    {
        if (!Fits)
        {
            // Release the old one, because resizing a window passes through many sizes.
            if (layer != null)
                graphics.Release(layer);
            // Without smoothing, which would need new mipmaps after every change.
            layer = new RenderTexture(graphics.Width, graphics.Height) { Filter = TextureFilter.Pixelated };
            screen.Invalidate();
            // What has changed on the old one may lie outside this one.
            unread.Clear();
        }
        if (screen.Damage.IsEmpty)
            return;
        var whole = new Rect(0, 0, layer.Width, layer.Height);
        foreach (var part in screen.Damage.Parts)
            unread.Add(part.Common(whole));
        covered.Clear();
        foreach (var widget in screen.Shown)
            covered.Add(widget.Drawn.Bounds.Common(whole));
        screen.Draw(graphics.Begin2D(layer), painter);
        graphics.End2D();
    }
}
