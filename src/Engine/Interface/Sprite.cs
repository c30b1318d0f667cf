namespace Velorn.Engine.Interface;

public enum FillDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>
/// A drawing out of <see cref="Drawings"/>, by its name: a plate, an icon, a key. It is sharp at every size. An
/// empty name draws nothing.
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

    /// <summary>How much of it shows, 0 to 1: for bars.</summary>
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

    /// <summary>How much the drawing shows that it is hovered, 0 to 1. Plates light up their edge.</summary>
    public float Highlight
    {
        get => highlight;
        set => Set(ref highlight, Math.Clamp(value, 0, 1));
    }
}
