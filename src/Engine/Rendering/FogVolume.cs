namespace Velorn.Engine.Rendering;

/// <summary>
/// A box with its own fog, for water, steam or gas. While the camera is inside, it replaces the scene's fog. The box is
/// aligned to the world's axes.
/// </summary>
public sealed class FogVolume : Component
{
    /// <summary>The box around the object's place.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public Colour Colour { get; set; } = new(0.05f, 0.15f, 0.16f);

    /// <summary>The part of the light that is absorbed by one metre.</summary>
    public float Density { get; set; } = 0.5f;

    internal bool Contains(Vector3 point) => Bounds.Around(Object.Position, Size / 2).Contains(point);

    protected internal override void OnEnable() => World.Stage.FogVolumes.Add(this);

    protected internal override void OnDisable() => World.Stage.FogVolumes.Remove(this);
}
