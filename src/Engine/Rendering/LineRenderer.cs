namespace Velorn.Engine.Rendering;

/// <summary>A line through points of the world, always facing the camera: beams, wires, sight lines.</summary>
public sealed class LineRenderer : Component
{
    private readonly List<Vector3> points = [];

    public IReadOnlyList<Vector3> Points => points;

    public float StartWidth { get; set; } = 0.05f;

    public float EndWidth { get; set; } = 0.05f;

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = Colour.White;

    /// <summary>The points follow the object instead of staying in the world.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Null for a beam: a bright core with a soft glow.</summary>
    public Material? Material { get; set; }

    /// <summary>The glow's width, in line widths.</summary>
    public float Glow { get; set; } = 3f;

    /// <summary>All solid things hide it, also those behind it, as if it were drawn on the sky.</summary>
    public bool IsOnSky { get; set; }

    /// <summary>The glow fades away behind the first point, for beams that begin in the open: else it is cut off there in a straight line.</summary>
    public bool FadesIn { get; set; }

    public void SetPoints(params ReadOnlySpan<Vector3> all)
    {
        points.Clear();
        points.AddRange(all);
    }

    public void SetPoint(int index, Vector3 point)
    {
        while (points.Count <= index)
            points.Add(point);
        points[index] = point;
    }

    protected internal override void OnEnable() => World.Stage.Lines.Add(this);

    protected internal override void OnDisable() => World.Stage.Lines.Remove(this);
}
