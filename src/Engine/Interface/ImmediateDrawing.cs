namespace Velorn.Engine.Interface;

/// <summary>How the immediate pass writes.</summary>
/// <param name="Shadow">The alpha of a dark haze behind the letters, for text that stands on the picture.</param>
public sealed record TextStyle(Font Font, float Size, TextAlignment Alignment = TextAlignment.Centre, float Shadow = 0);

/// <summary>One thing to draw: a text when it has one, else the texture, else a plain colour.</summary>
public readonly record struct DrawCommand(Rect Area, Colour Tint, Texture? Texture, string? Text, TextStyle? Style, bool IsBelow);

/// <summary>
/// Draws over everything, or just below the pages, anew each frame: in a component's <see cref="Component.OnDraw"/>. Places are in pixels
/// from the top left corner of the screen. The commands are there without a window too.
/// </summary>
public sealed class ImmediateDrawing
{
    private readonly List<DrawCommand> commands = [];

    public float Width { get; private set; } = 1280;

    public float Height { get; private set; } = 720;

    /// <summary>Multiplies everything drawn while it is set. Each component starts with white.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>What is drawn while this is set lies below the pages, and so covers nothing that is to be read.</summary>
    public bool LiesBelow { get; set; }

    public IReadOnlyList<DrawCommand> Commands => commands;

    /// <summary>Stretches the texture over the area.</summary>
    public void Texture(Rect area, Texture texture) => Add(new DrawCommand(area, Tint, texture, null, null, LiesBelow));

    public void Fill(Rect area, Colour colour) => Add(new DrawCommand(area, Tint * colour, null, null, null, LiesBelow));

    public void Text(Rect area, string text, TextStyle style) => Add(new DrawCommand(area, Tint, null, text, style, LiesBelow));

    /// <summary>The part of that area which the words of a text take.</summary>
    public Rect AreaOf(Rect area, string text, TextStyle style)
    {
        var size = ImmediatePainter.LayoutOf(new DrawCommand(area, Tint, null, text, style, LiesBelow)).Size;
        return new Rect(area.X + (area.Width - size.X) * (int)style.Alignment / 2, area.Y + (area.Height - size.Y) / 2, size.X, size.Y);
    }

    internal void Begin(Vector2 screen)
    {
        commands.Clear();
        (Width, Height) = (screen.X, screen.Y);
    }

    /// <summary>Becomes the same as another one, which may then begin anew.</summary>
    internal void Take(ImmediateDrawing other)
    {
        Begin(new Vector2(other.Width, other.Height));
        commands.AddRange(other.commands);
    }

    internal void Run(Component component)
    {
        (Tint, LiesBelow) = (Colour.White, false);
        component.OnDraw(this);
    }

    private void Add(in DrawCommand command) => commands.Add(command);
}
