namespace Velorn.Engine.Interface;

/// <summary>A picture: out of a file, downloaded, or what a camera sees.</summary>
public sealed class TextureWidget : Widget
{
    private Texture? texture;
    private Rect part = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => texture;
        set => Set(ref texture, value);
    }

    /// <summary>Which part of the texture shows, in fractions of it from its top left corner.</summary>
    public Rect Part
    {
        get => part;
        set => Set(ref part, value);
    }

    /// <summary>Redraw it every frame, for textures that a camera draws.</summary>
    public bool IsLive { get; set; }

    protected internal override void Prepare()
    {
        if (IsLive)
            Changed();
    }

    protected internal override void Draw(Painter painter)
    {
        if (texture != null)
            painter.Picture(new Rect(0, 0, Width, Height), texture, part, DrawnColour);
    }
}
