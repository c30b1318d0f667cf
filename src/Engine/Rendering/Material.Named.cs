/*
 * Maps names onto the typed properties of a material, so that a value set by name is the one its
 * property returns. Each getter has to list the same names as its setter, or a value would be
 * written to one place and read from another. Floats and textures under other names go into two
 * dictionaries, other colours throw, and other switches are ignored.
 */
namespace Velorn.Engine.Rendering;

/// <summary>
/// The same values by the names that components and their authored data use. A name that no shading knows is
/// kept and read back.
/// </summary>
public sealed partial class Material
{
    /// <summary>
    /// Null until a name outside the switch is first set.
    /// </summary>
    private Dictionary<string, float>? otherFloats;
    private Dictionary<string, Texture?>? otherTextures;

    /// <summary>
    /// A name that was never set gives 0, whether or not the dictionary exists.
    /// </summary>
    public float GetFloat(string name) => name switch
    {
        "_Glossiness" or "_GlossMapScale" => Smoothness,
        "_Metallic" => Metal,
        "_BumpScale" => NormalStrength,
        "_Outline" => OutlineWidth,
        _ => otherFloats?.GetValueOrDefault(name) ?? 0f,
    };

    public void SetFloat(string name, float value)
    {
        switch (name)
        {
            // Both names share one value: after 0.2 by the first and 0.7 by the second, either
            // reads 0.7.
            case "_Glossiness" or "_GlossMapScale": Smoothness = value; break;
            case "_Metallic": Metal = value; break;
            case "_BumpScale": NormalStrength = value; break;
            case "_Outline": OutlineWidth = value; break;
            // Names are case-sensitive: "_metallic" lands here and leaves Metal as it is.
            default: (otherFloats ??= [])[name] = value; break;
        }
    }

    public Colour GetColour(string name) => name switch
    {
        "_Color" or "_TintColor" => Colour,
        "_EmissionColor" => Emission,
        "_OutlineColor" => OutlineColour,
        _ => throw new ArgumentException($"A material has no colour {name}"),
    };

    public void SetColour(string name, Colour value)
    {
        switch (name)
        {
            case "_Color" or "_TintColor": Colour = value; break;
            case "_EmissionColor": Emission = value; break;
            case "_OutlineColor": OutlineColour = value; break;
            default: throw new ArgumentException($"A material has no colour {name}");
        }
    }

    /// <summary>
    /// Null means either never set or set to null.
    /// </summary>
    public Texture? GetTexture(string name) => name switch
    {
        "_MainTex" => Texture,
        "_BumpMap" => NormalMap,
        "_EmissionMap" => EmissionMap,
        _ => otherTextures?.GetValueOrDefault(name),
    };

    public void SetTexture(string name, Texture? value)
    {
        switch (name)
        {
            case "_MainTex": Texture = value; break;
            case "_BumpMap": NormalMap = value; break;
            case "_EmissionMap": EmissionMap = value; break;
            default: (otherTextures ??= [])[name] = value; break;
        }
    }

    /// <summary>Switches such as "_SPECULARHIGHLIGHTS_OFF"; unknown ones do nothing.</summary>
    public void SetKeyword(string name, bool on)
    {
        switch (name)
        {
            // The name says off, so true clears the property.
            case "_SPECULARHIGHLIGHTS_OFF": HasHighlights = !on; break;
            case "_GLOSSYREFLECTIONS_OFF": HasReflections = !on; break;
        }
    }
}
