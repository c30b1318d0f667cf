/*
 * Draws one named drawing across the widget's area, reduced to a fraction measured from one side.
 * The setters go through Set, which requests a redraw only when the value differs. Draw then reads
 * the fields, and for a partial fill either fits the drawing into the smaller rectangle or clips
 * it.
 */
using SkiaSharp;

namespace Velorn.Engine.Interface;

public enum FillDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>
/// Shows one of the <see cref="Drawings"/> by name: a plate, an icon, a key. Sharp at every size. An
/// empty name shows nothing.
/// </summary>
public sealed class Sprite : Widget
{
    private string name = "";
    private float fill = 1;
    private FillDirection fillDirection;
    private float highlight;

    public string Name
    {
        get => name;
        set => Set(ref name, value ?? "");
    }

    /// <summary>The visible part, 0 to 1, for bars.</summary>
    public float Fill
    {
        get => fill;
        set => Set(ref fill, Math.Clamp(value, 0, 1));
    }

    public FillDirection FillDirection
    {
        get => fillDirection;
        set => Set(ref fillDirection, value);
    }

    /// <summary>The highlight, 0 to 1. Plates light up their edge.</summary>
    public float Highlight
    {
        get => highlight;
        set => Set(ref highlight, Math.Clamp(value, 0, 1));
    }

    /// <summary>
    /// The light reaches past the edges, so the covered area grows while there is any highlight.
    /// </summary>
    protected internal override Rect Extent => highlight > 0 ? base.Extent.Grown(30) : base.Extent;

    protected internal override void Draw(Painter painter)
    {
        if (name == "" || fill <= 0)
            return;
        var area = new Rect(0, 0, Width, Height);
        // Such a drawing is drawn complete within the smaller rectangle; others keep their full
        // size and are cut by the clip below.
        if (fill < 1 && Drawings.Find(name) is { FillsWhole: true })
        {
            painter.Drawing(name, Filled(area), DrawnColour, highlight);
            return;
        }
        if (fill < 1)
        {
            // Paired with the Restore below, so the clip ends with this sprite.
            painter.Canvas.Save();
            painter.Canvas.ClipRect(Painter.ToSkia(Filled(area)), SKClipOperation.Intersect, antialias: true);
        }
        painter.Drawing(name, area, DrawnColour, highlight);
        if (fill < 1)
            painter.Canvas.Restore();
    }

    /// <summary>
    /// Y runs downwards here: at height 80 and fill 0.25, BottomToTop gives Y 60 and height 20.
    /// </summary>
    private Rect Filled(Rect area) => fillDirection switch
    {
        FillDirection.LeftToRight => area with { Width = area.Width * fill },
        FillDirection.RightToLeft => area with { X = area.Width * (1 - fill), Width = area.Width * fill },
        FillDirection.TopToBottom => area with { Height = area.Height * fill },
        _ => area with { Y = area.Height * (1 - fill), Height = area.Height * fill },
    };
}
