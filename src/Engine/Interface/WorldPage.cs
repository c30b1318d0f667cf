namespace Velorn.Engine.Interface;

/// <summary>
/// A page that stands in the world: a screen, a keypad, a label on a device. The widgets below its object show on
/// a flat surface there, in the object's own units, so scale the object: 0.001 makes a unit a millimetre. It is
/// drawn to a texture, and only when something on it has changed.
/// </summary>
public sealed class WorldPage : Component
{
    [NotCopied] private MeshRenderer? surface;

    public float Width { get; set; } = 400;

    public float Height { get; set; } = 300;

    /// <summary>How finely it is drawn.</summary>
    public float PixelsPerUnit { get; set; } = 1;

    /// <summary>Light that the page gives off, as a part of its colours; 0 for paper and paint.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>What the page is drawn on, for a material of your own.</summary>
    [field: NotCopied]
    public RenderTexture? Texture { get; private set; }

    /// <summary>Off when something else shows the texture.</summary>
    public bool HasOwnSurface { get; set; } = true;

    internal DisplayList Display { get; } = new();

    /// <summary>Whether a camera saw it in the last frame. What shows the texture elsewhere always counts.</summary>
    internal bool IsSeen => surface is not { IsVisible: false };

    internal void Arrange()
    {
        var (width, height) = ((int)MathF.Ceiling(Width * PixelsPerUnit), (int)MathF.Ceiling(Height * PixelsPerUnit));
        if (Texture == null || Texture.Width != width || Texture.Height != height)
        {
            Texture = new RenderTexture(Math.Max(1, width), Math.Max(1, height)) { Name = Path };
            Display.Invalidate();
            ShowTexture();
        }
        // Out of sight, one change is as good as a hundred.
        if (!IsSeen && !Display.Damage.IsEmpty)
            return;
        Display.Begin(Texture.Width, Texture.Height);
        Display.Add(Object, new Matrix3x2(PixelsPerUnit, 0, 0, -PixelsPerUnit, Texture.Width / 2f, Texture.Height / 2f));
        Display.End();
    }

    protected internal override void OnEnable()
    {
        World.Interface.WorldPages.Add(this);
        if (surface != null)
            surface.Enabled = true;
    }

    protected internal override void OnDisable()
    {
        World.Interface.WorldPages.Remove(this);
        if (surface != null)
            surface.Enabled = false;
    }

    private void ShowTexture()
    {
        if (!HasOwnSurface)
            return;
        surface ??= Get<MeshRenderer>() ?? Object.Add<MeshRenderer>();
        surface.CastsShadows = false;
        surface.Mesh = Shapes.Panel(Width, Height);
        surface.Material = new Material("page")
        {
            Shading = Shading.Decal,
            Texture = Texture,
            Colour = Colour.White * MathF.Max(Glow, 0.5f),
        };
    }
}
