namespace Velorn.Engine.Physics;

/// <summary>A box, turned and scaled with its object.</summary>
public sealed class BoxCollider : SimpleCollider
{
    private Vector3 size = Vector3.One;

    /// <summary>The whole lengths of its edges, before the object's scale.</summary>
    public Vector3 Size
    {
        get => size;
        set => Set(ref size, value);
    }

    private protected override RoundedBox MakeShape() => new(
        Object.ToWorld(Centre), Object.Rotation, Vector3.Abs(size * Object.WorldScale) * 0.5f);
}
