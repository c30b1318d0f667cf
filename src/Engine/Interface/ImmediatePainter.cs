/*
 * Paints one half of the recorded commands per call, those below or those above the pages, in the
 * order they were added, so later ones cover earlier ones. LayoutOf also serves
 * ImmediateDrawing.AreaOf, so measured and painted text agree.
 */
using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>Carries out the commands of the immediate drawing.</summary>
internal sealed class ImmediatePainter(Painter painter)
{
    /// <param name="isBelow">Only what lies below the pages, or only what lies above them.</param>
    public void Draw(SKCanvas canvas, ImmediateDrawing drawing, int width, int height, bool isBelow)
    {
        if (drawing.Commands.Count == 0)
            return;
        canvas.Save();
        // Replaces the canvas's matrix until Restore: a drawing 1280 wide on 1920 pixels is scaled
        // by 1.5.
        canvas.SetMatrix(SKMatrix.CreateScale(width / drawing.Width, height / drawing.Height));
        // The painter is shared with the pages, so canvas and alpha are set anew.
        painter.Canvas = canvas;
        painter.Alpha = 1;
        // Going through them by their general type would ask for memory in each frame.
        for (var i = 0; i < drawing.Commands.Count; i++)
        {
            var command = drawing.Commands[i];
            if (command.IsBelow != isBelow)
                continue;
            if (command.Text != null)
                Write(command);
            else if (command.Texture != null)
                painter.Picture(command.Area, command.Texture, new Rect(0, 0, 1, 1), command.Tint);
            else
                painter.Fill(command.Area, command.Tint);
        }
        canvas.Restore();
    }

    private void Write(in DrawCommand command)
    {
        var (layout, place, style) = (LayoutOf(command), new Vector2(command.Area.X, command.Area.Y), command.Style!);
        // Painted first to lie behind the letters, and fades with the tint: 0.5 at half alpha
        // gives 0.25.
        if (style.Shadow > 0)
            painter.Haze(layout, place, style.Size, style.Shadow * command.Tint.A);
        painter.Text(layout, place, command.Tint);
    }

    /// <summary>
    /// Needs a command with both text and style.
    /// </summary>
    internal static TextLayout LayoutOf(in DrawCommand command)
    {
        var style = command.Style!;
        return KnownLayouts.Find(command.Text!, new TextSetting(style.Font.Final.Family, style.Size,
            command.Area.Width, command.Area.Height, (int)style.Alignment / 2f, 0.5f, 0, 1.25f,
            BreaksLines: true, Shrinks: false, UsesMarkup: false));
    }
}
