namespace Velorn.Engine.Rendering;

/// <summary>
/// Sees the surroundings once from its place, for smooth surfaces within its box to mirror. Put one in the
/// middle of each room at about eye height, the box as large as the room: reflections then sit on the walls.
/// </summary>
public sealed class ReflectionProbe : Component
{
    /// <summary>The box around the object's place that it serves.</summary>
    public Vector3 Size { get; set; } = new(10, 4, 10);

    public float Intensity { get; set; } = 1f;

    /// <summary>Where boxes overlap, the higher one counts, then the smaller.</summary>
    public int Importance { get; set; }

    public Bounds Bounds => Bounds.Around(Object.Position, Size / 2);

    /// <summary>Counts the wishes to look again.</summary>
    [field: NotCopied]
    internal int Wanted { get; private set; }

    /// <summary>Looks again, after the room has changed for good.</summary>
    public void Refresh() => Wanted++;

    protected internal override void OnEnable() => World.Stage.Probes.Add(this);

    protected internal override void OnDisable() => World.Stage.Probes.Remove(this);
}
