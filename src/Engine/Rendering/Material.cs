namespace Velorn.Engine.Rendering;

/// <summary>How a surface is shaded.</summary>
public enum Shading
{
    /// <summary>Solid things: colour, normal map, smoothness, metal, emission.</summary>
    Lit,

    /// <summary>Shows its colour and texture as they are: screens, signs, pages.</summary>
    Unlit,

    /// <summary>See-through and lit, seen by its reflections: windows, plastic covers.</summary>
    Glass,

    /// <summary>
    /// The surface of a liquid, seen from above and below: moving waves that mirror the room. The colour's opacity is how
    /// murky it is; emission wells up in it, by the pattern of the texture.
    /// </summary>
    Water,

    /// <summary>
    /// Grass and flowers that move in the wind in waves and bend where somebody walks: see <see cref="Blades"/>. The texture is that
    /// of the ground, from which they take their colour; without one it is their own.
    /// </summary>
    Meadow,

    /// <summary>The ground of a meadow: even and without any gloss, lit by the sky and the sun alone, and quickly drawn.</summary>
    Turf,

    /// <summary>Adds its light to what is behind: beams, sparks, light shafts.</summary>
    Glow,

    /// <summary>See-through where its alpha is low, unlit: marks on walls, smoke.</summary>
    Decal,

    /// <summary>Surrounds the scene: <see cref="Material.Colour"/> above, <see cref="Material.Emission"/> at the horizon.</summary>
    Sky,
}

/// <summary>
/// What a surface is made of. A material is shared: writing to it changes everything that wears it. One
/// renderer alone is changed through <see cref="MeshRenderer.OwnMaterial"/>.
/// <para>
/// For good looks: colours between 0.1 and 0.8, never pure; a surface texture from <see cref="Surfaces"/> with its
/// normal map; smoothness 0.3 to 0.6 for walls and painted metal, up to 0.85 for floors that mirror the lamps;
/// emission 1 to 2 for signs and screens, 3 to 6 for lamps (above about 1.2 it blooms). Emission on a fixed
/// renderer lights the room.
/// </para>
/// </summary>
[Shared]
public sealed class Material(string name = "")
{
    public string Name { get; set; } = name;

    public Shading Shading { get; set; }

    /// <summary>
    /// Multiplies the texture. Its opacity counts for see-through kinds of shading; on lit things the texture's
    /// alpha is how polished each spot is.
    /// </summary>
    public Colour Colour { get; set; } = Colour.White;

    public Texture? Texture { get; set; }

    /// <summary>How often the texture repeats over one unit of texture coordinates, which is a metre on generated shapes.</summary>
    public Vector2 TextureScale { get; set; } = Vector2.One;

    /// <summary>
    /// On fixed ground the texture runs on from one thing to the next, so that the joints of tiles meet. Things that stand
    /// askew keep their own.
    /// </summary>
    public bool RunsOn { get; set; }

    public Vector2 TextureOffset { get; set; }

    /// <summary>Light of its own. Above 1 it glows into its surroundings on the picture.</summary>
    public Colour Emission { get; set; } = Colour.Black;

    /// <summary>Multiplies the emission; without one it is even.</summary>
    public Texture? EmissionMap { get; set; }

    /// <summary>The average emission, including dark parts of its texture.</summary>
    internal Vector3 Glow => LightMaths.ToLight(Emission) * (EmissionMap?.AverageLight ?? Vector3.One);

    /// <summary>Bumps: red to the right, green up, on the texture's own grid.</summary>
    public Texture? NormalMap { get; set; }

    public float NormalStrength { get; set; } = 1f;

    /// <summary>0 is chalk, 1 a mirror.</summary>
    public float Smoothness { get; set; } = 0.35f;

    /// <summary>0 for paint, plastic, stone; 1 for bare metal.</summary>
    public float Metal { get; set; }

    /// <summary>Bright spots that lamps make on the surface.</summary>
    public bool HasHighlights { get; set; } = true;

    /// <summary>Mirrors the surroundings, as the nearest <see cref="ReflectionProbe"/> sees them.</summary>
    public bool HasReflections { get; set; } = true;

    /// <summary>
    /// Without bumps and bright spots, which is cheaper: for what is only seen from afar, and for large grounds whose texture
    /// has them painted on.
    /// </summary>
    public bool IsEven { get; set; }

    /// <summary>How much of a sharp sun's light shines through to the other side: thin cloth, leaves.</summary>
    public float LetsThrough { get; set; }

    /// <summary>
    /// Every edge of a sharp sun's shadows is soft on it: for walls that a low sun grazes, on which some would look like saws. Where there
    /// is no graphics card, it takes a tenth longer to draw.
    /// </summary>
    public bool HasFineShadows { get; set; }

    /// <summary>Drawn from behind as well.</summary>
    public bool IsTwoSided { get; set; }

    /// <summary>
    /// The texture covers the screen and the thing is a hole through which one sees it: for an unlit window on what another
    /// camera draws.
    /// </summary>
    public bool IsWindow { get; set; }

    /// <summary>A line around the thing, in metres; 0 is none.</summary>
    public float OutlineWidth { get; set; }

    public Colour OutlineColour { get; set; } = Colour.White;

    public bool IsTransparent => Shading is Shading.Glass or Shading.Water or Shading.Glow or Shading.Decal;

    /// <summary>A material of its own with the same values.</summary>
    public Material Copy() => (Material)MemberwiseClone();
}
