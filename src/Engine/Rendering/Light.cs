namespace Velorn.Engine.Rendering;

public enum LightKind { Point, Spot, Directional }

public enum LightShadows { None, Hard, Soft }

/// <summary>A light's rendering mode. It is stored but has no effect: all lights are drawn for each pixel.</summary>
public enum LightMode { Automatic, Pixel, Vertex }

/// <summary>
/// A lamp. Many small ones make a room: range 4 to 10 m, intensity 0.6 to 2, warm or cool but hardly ever
/// white, and darkness left between them.
/// <para>
/// A fixed lamp (<see cref="IsFixed"/>) is the rule. Its light on fixed things is worked out when the scene
/// starts, with soft shadows, and costs nothing afterwards, however many there are; it can still be switched,
/// dimmed and recoloured at any time. Of the moving ones only the nearest few reach an object, and a single spot
/// or sun among them throws shadows.
/// </para>
/// </summary>
public sealed class Light : Component, IHasColour
{
    public LightKind Kind { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public float Intensity { get; set; } = 1f;

    /// <summary>Where its light ends, in metres.</summary>
    public float Range { get; set; } = 10f;

    /// <summary>The whole opening of a spot, in degrees.</summary>
    public float SpotAngle { get; set; } = 60f;

    /// <summary>The radius of what glows, in metres: larger lamps throw softer shadows.</summary>
    public float Size { get; set; } = 0.15f;

    public LightShadows Shadows { get; set; } = LightShadows.Soft;

    public LightMode Mode { get; set; }

    /// <summary>Stays where it is. See the remarks of the class.</summary>
    public bool IsFixed { get; set; }

    /// <summary>
    /// Others that come to rest are worked out like fixed ones, and thin things then have one light for each as a whole. This one
    /// is drawn for each pixel all the time: for a lamp that rests often, and whose light changes while it does.
    /// </summary>
    public bool IsRestless { get; set; }

    /// <summary>
    /// For the fixed sun of an open sky, one in a scene: its light falls with sharp shadows, drawn anew for things that move
    /// and worked out beforehand only where walls throw it back. The shadows reach as far around the eye as
    /// <see cref="Range"/> says, or further with <see cref="GraphicsQuality.ShadowDistance"/>.
    /// </summary>
    public bool IsSharp { get; set; }

    /// <summary>The layers it shines on.</summary>
    public int Mask { get; set; } = Layers.All;

    /// <summary>When it last moved: see <see cref="Stage.Sixtieths"/>.</summary>
    [field: NotCopied]
    internal int MovedAt { get; private set; }

    [NotCopied] private (Vector3 Place, Vector3 Aim) last;

    internal void UpdatePlace(int time)
    {
        var now = (Object.Position, Kind == LightKind.Point ? default : Object.Forward);
        if (now != last)
            (last, MovedAt) = (now, time);
    }

    protected internal override void OnEnable() => World.Stage.Lights.Add(this);

    protected internal override void OnDisable() => World.Stage.Lights.Remove(this);
}
