namespace Velorn.Engine.Rendering;

/// <summary>
/// A box of other air: water, steam, gas. Seen from within, its fog takes the place of the scene's. The axes are the
/// world's.
/// </summary>
public sealed class FogVolume : Component
{
    /// <summary>The box around the object's place.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public Colour Colour { get; set; } = new(0.05f, 0.15f, 0.16f);

    /// <summary>The part of the light that a metre of it swallows.</summary>
    public float Density { get; set; } = 0.5f;

    internal bool Contains(Vector3 point) => Bounds.Around(Object.Position, Size / 2).Contains(point);

    protected internal override void OnEnable() => World.Stage.FogVolumes.Add(this);

    protected internal override void OnDisable() => World.Stage.FogVolumes.Remove(this);
}
