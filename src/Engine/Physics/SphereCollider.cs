/*
 * Gives the base class a ball as a rounded box of zero size, so that only the scaled radius gives
 * it extent.
 */
namespace Velorn.Engine.Physics;

/// <summary>A ball. Scaled unevenly, it takes the largest scale.</summary>
public sealed class SphereCollider : SimpleCollider
{
    private float radius = 0.5f;

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    private protected override RoundedBox MakeShape()
    {
        // Mirrored axes count by their size: a scale of (-3, 1, 2) turns radius 0.5 into 1.5.
        var scale = Vector3.Abs(Object.WorldScale);
        return new RoundedBox(Object.ToWorld(Centre), Object.Rotation, Vector3.Zero,
            radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }
}
