namespace Velorn.Engine.Interface;

/// <summary>
/// Something on a page: an area around its object's position, measured in units of a page that is 1920 wide and
/// 1080 high, y upwards. Widgets are drawn in the order of the hierarchy: children over their parents, later
/// siblings over earlier ones.
/// </summary>
public abstract class Widget : Component, IHasAlpha, IHasColour
{
    private float width = 100;
    private float height = 100;
    private Vector2 pivot = new(0.5f, 0.5f);
    private Colour colour = Colour.White;

    [NotCopied] internal readonly DrawnState Drawn = new();

    public float Width
    {
        get => width;
        set => Set(ref width, value);
    }

    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    public Vector2 Size
    {
        get => new(width, height);
        set => (Width, Height) = (value.X, value.Y);
    }

    /// <summary>Where in the widget its object's position lies: (0, 0) is the bottom left corner, (1, 1) the top right.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    /// <summary>Multiplies what is drawn.</summary>
    public Colour Colour
    {
        get => colour;
        set => Set(ref colour, value);
    }

    public float Alpha
    {
        get => colour.A;
        set => Colour = colour.WithAlpha(value);
    }

    /// <summary>Draws into the rectangle from (0, 0) to (width, height), y downwards.</summary>
    protected internal virtual void Draw(Painter painter) { }

    /// <summary>What the drawing covers; a glow or a long text reaches over the widget's edges.</summary>
    protected internal virtual Rect Extent => new(0, 0, width, height);

    /// <summary>Called every frame while it may be visible, before the check for changes.</summary>
    protected internal virtual void Prepare() { }

    /// <summary>Requests redrawing.</summary>
    protected internal void Changed() => Drawn.Version++;

    /// <summary>Its colour, or the one that a button applies to it.</summary>
    public Colour DrawnColour => Shade is { } shade ? shade.WithAlpha(shade.A * colour.A) : colour;

    [field: NotCopied]
    internal Colour? Shade
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed();
        }
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }
}

/// <summary>An invisible widget, for anchors and touch areas.</summary>
public sealed class Area : Widget;
