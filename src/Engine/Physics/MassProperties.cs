/*
 * Works out how a body's mass is spread, taking each solid collider as its simple Bulk shape. The
 * first pass over the parts sums volumes and the volume-weighted centre; the second needs both, to
 * share out the mass and to measure each part's distance from that centre. Positions and axes are
 * turned into the object's axes before they are summed.
 */
namespace Velorn.Engine.Physics;

/// <summary>A body's centre of mass and inertia, in the axes of its object.</summary>
/// <param name="Centre">The centre of mass that follows from the colliders.</param>
/// <param name="Inertia">The resistance to turning, about the body's centre of mass.</param>
internal readonly record struct MassProperties(Vector3 Centre, Matrix4x4 Inertia, Matrix4x4 InverseInertia)
{
    /// <summary>From all solid colliders, with a mass proportional to their volume.</summary>
    public static MassProperties Of(RigidBody body)
    {
        var position = body.Object.Position;
        var toLocal = Quaternion.Conjugate(body.Object.Rotation);
        var volume = 0f;
        var centre = Vector3.Zero;
        foreach (var part in body.Parts)
        {
            if (part.IsTrigger)
                continue;
            centre += Vector3.Transform(part.Bulk.Centre - position, toLocal) * VolumeOf(part.Bulk);
            volume += VolumeOf(part.Bulk);
        }
        // VolumeOf is above 0 even for flat shapes, so this is a body without solid parts. It gets
        // the same resistance about every axis.
        if (volume <= 0)
        {
            var even = Matrix4x4.CreateScale(body.Mass * 0.1f);
            Matrix4x4.Invert(even, out var inverseEven);
            return new MassProperties(Vector3.Zero, even, inverseEven);
        }

        centre /= volume;
        var inertia = new Matrix4x4();
        foreach (var part in body.Parts)
        {
            if (part.IsTrigger)
                continue;
            var shape = part.Bulk;
            var mass = body.Mass * VolumeOf(shape) / volume;
            var whole = shape.Half + new Vector3(shape.Radius);
            // Divisor 3 suits a solid box, 5 an ellipsoid, used for anything rounded. A ball of
            // radius 1 and mass 5 has squares of 1 and moments of 2, which is 2/5 of mass times
            // radius squared.
            var squares = whole * whole * (mass / (shape.Radius > 0 ? 5f : 3f));
            var moments = new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y);
            Add(ref inertia, Vector3.Transform(shape.X, toLocal), moments.X);
            Add(ref inertia, Vector3.Transform(shape.Y, toLocal), moments.Y);
            Add(ref inertia, Vector3.Transform(shape.Z, toLocal), moments.Z);
            // A part resists more the farther it is from the centre.
            var arm = Vector3.Transform(shape.Centre - position, toLocal) - centre;
            // With mass 3 and arm (2, 0, 0), far is 12 and the last Add takes 12 off X again: only
            // turning about Y and Z gets harder.
            var far = mass * arm.LengthSquared();
            Add(ref inertia, Vector3.UnitX, far);
            Add(ref inertia, Vector3.UnitY, far);
            Add(ref inertia, Vector3.UnitZ, far);
            Add(ref inertia, arm, -mass);
        }
        // Add fills only the upper 3x3, and with M44 at 0 the matrix would have no inverse.
        inertia.M44 = 1;
        if (!Matrix4x4.Invert(inertia, out var inverse))
        {
            inertia = Matrix4x4.CreateScale(body.Mass * 0.1f);
            Matrix4x4.Invert(inertia, out inverse);
        }
        return new MassProperties(centre, inertia, inverse);
    }

    private static float VolumeOf(in RoundedBox shape)
    {
        var size = (shape.Half + new Vector3(shape.Radius)) * 2;
        // Flat things also get some volume.
        return MathF.Max(size.X, 0.001f) * MathF.Max(size.Y, 0.001f) * MathF.Max(size.Z, 0.001f);
    }

    /// <summary>
    /// Adds moment times the outer product of axis with itself; three perpendicular axes together
    /// make a rotated tensor.
    /// </summary>
    private static void Add(ref Matrix4x4 sum, Vector3 axis, float moment)
    {
        sum.M11 += axis.X * axis.X * moment;
        sum.M12 += axis.X * axis.Y * moment;
        sum.M13 += axis.X * axis.Z * moment;
        sum.M21 += axis.Y * axis.X * moment;
        sum.M22 += axis.Y * axis.Y * moment;
        sum.M23 += axis.Y * axis.Z * moment;
        sum.M31 += axis.Z * axis.X * moment;
        sum.M32 += axis.Z * axis.Y * moment;
        sum.M33 += axis.Z * axis.Z * moment;
    }
}
