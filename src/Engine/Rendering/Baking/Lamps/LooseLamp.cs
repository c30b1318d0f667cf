namespace Velorn.Engine.Rendering.Baking;

/// <summary>A light that is not, or not completely, in the light map.</summary>
/// <param name="Origin">The light, or the glowing surface.</param>
/// <param name="Cone">The cosine at the edge of a spot, and how fast it gets brighter from there.</param>
internal readonly record struct LooseLamp(object Origin, Vector3 Place, Vector3 Aim, Vector3 Light, float Range, int Mask, (float Edge, float Steepness) Cone)
{
    /// <summary>Null for a glowing surface.</summary>
    public Light? Source => Origin as Light;

    public bool IsSun => Source is { Kind: LightKind.Directional };
}
