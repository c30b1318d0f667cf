namespace Velorn.Engine.Physics;

/// <summary>A box, turned and scaled with its object.</summary>
public sealed class BoxCollider : SimpleCollider
{
    private Vector3 centre;
    private Vector3 size = Vector3.One;

    /// <summary>In the object's own axes.</summary>
    public Vector3 Centre
    {
        get => centre;
        set => Set(ref centre, value);
    }

    /// <summary>The whole lengths of its edges, before the object's scale.</summary>
    public Vector3 Size
    {
        get => size;
        set => Set(ref size, value);
    }

    private protected override RoundedBox MakeShape() => new(
        Object.ToWorld(centre), Object.Rotation, Vector3.Abs(size * Object.WorldScale) * 0.5f);
}
