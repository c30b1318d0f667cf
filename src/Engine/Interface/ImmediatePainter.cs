using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>Carries out the commands of the immediate drawing.</summary>
internal sealed class ImmediatePainter(Painter painter) : IDisposable
{
    /// <summary>Texts that stay for a while are laid out once.</summary>
    private readonly Dictionary<(string, TextStyle, string Family, Vector2), TextLayout> layouts = [];

    public void Draw(SKCanvas canvas, ImmediateDrawing drawing, int width, int height)
    {
        if (drawing.Commands.Count == 0)
            return;
        canvas.Save();
        canvas.SetMatrix(SKMatrix.CreateScale(width / drawing.Width, height / drawing.Height));
        painter.Canvas = canvas;
        painter.Alpha = 1;
        foreach (var command in drawing.Commands)
        {
            if (command.Text != null)
                painter.Text(LayoutOf(command), new Vector2(command.Area.X, command.Area.Y), command.Tint);
            else if (command.Texture != null)
                painter.Picture(command.Area, command.Texture, new Rect(0, 0, 1, 1), command.Tint);
            else
                painter.Fill(command.Area, command.Tint);
        }
        canvas.Restore();
    }

    public void Dispose()
    {
        foreach (var layout in layouts.Values)
            layout.Dispose();
        layouts.Clear();
    }

    private TextLayout LayoutOf(in DrawCommand command)
    {
        var style = command.Style!;
        var family = style.Font.Final.Family;
        var key = (command.Text!, style, family, new Vector2(command.Area.Width, command.Area.Height));
        if (layouts.TryGetValue(key, out var layout))
            return layout;
        if (layouts.Count > 200)
            Dispose();
        layouts[key] = layout = new TextLayout();
        layout.Set(command.Text!, new TextSetting(family, style.Size, command.Area.Width, command.Area.Height,
            (int)style.Alignment / 2f, 0.5f, 0, 1.25f, BreaksLines: true, Shrinks: false, UsesMarkup: false), int.MaxValue);
        return layout;
    }
}
