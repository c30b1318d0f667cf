namespace Velorn.Engine.Physics;

/// <summary>A capsule that stands along the object's up axis.</summary>
public sealed class CapsuleCollider : SimpleCollider
{
    private float radius = 0.5f;
    private float height = 2f;

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    /// <summary>From end to end, the round ends included.</summary>
    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    private protected override RoundedBox MakeShape()
    {
        var scale = Vector3.Abs(Object.WorldScale);
        var rounding = radius * MathF.Max(scale.X, scale.Z);
        var line = MathF.Max(0, height * 0.5f * scale.Y - rounding);
        return new RoundedBox(Object.ToWorld(Centre), Object.Rotation, new Vector3(0, line, 0), rounding);
    }
}
