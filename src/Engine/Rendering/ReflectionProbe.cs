namespace Velorn.Engine.Rendering;

/// <summary>
/// Captures the surroundings at its position, for reflections on smooth surfaces in its box. Put one in the
/// middle of each room at about eye height, with a box as large as the room.
/// </summary>
public sealed class ReflectionProbe : Component
{
    /// <summary>The size of the box around the object's position.</summary>
    public Vector3 Size { get; set; } = new(10, 4, 10);

    public float Intensity { get; set; } = 1f;

    /// <summary>Where boxes overlap, the higher one counts, then the smaller.</summary>
    public int Importance { get; set; }

    public Bounds Bounds => Bounds.Around(Object.Position, Size / 2);

    /// <summary>Counts the requested updates.</summary>
    [field: NotCopied]
    public int Wanted { get; private set; }

    /// <summary>Captures again, after the room has changed for good.</summary>
    public void Refresh() => Wanted++;

    protected internal override void OnEnable() => World.Stage.Probes.Add(this);

    protected internal override void OnDisable() => World.Stage.Probes.Remove(this);
}
