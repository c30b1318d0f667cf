namespace Velorn.Engine.Maths;

/// <summary>
/// Rotations in degrees. The world is left-handed: x right, y up, z forward; a positive yaw turns right,
/// a positive pitch looks down. Euler angles are applied in the order z, x, y.
/// </summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180f;
    public const float ToDegrees = 180f / MathF.PI;

    /// <summary>Float quaternions can't represent smaller differences, in radians.</summary>
    private const double Resolution = 3e-5;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>The Euler angles of a rotation, each from 0 up to 360. Whole degrees read back whole.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        double x = rotation.X, y = rotation.Y, z = rotation.Z, w = rotation.W;
        var length = x * x + y * y + z * z + w * w;
        if (length < 1e-12)
            return Vector3.Zero;

        var sinPitch = 2 * (w * x - y * z) / length;
        double pitch, yaw, roll;
        if (Math.Abs(sinPitch) > 0.9999999)
        {
            // Looking straight up or down, yaw and roll turn about the same axis: give it all to the yaw.
            pitch = Math.CopySign(Math.PI / 2, sinPitch);
            yaw = Math.Atan2(2 * (w * y - x * z), length - 2 * (y * y + z * z));
            roll = 0;
        }
        else
        {
            pitch = Math.Asin(sinPitch);
            yaw = Math.Atan2(2 * (x * z + w * y), length - 2 * (x * x + y * y));
            roll = Math.Atan2(2 * (x * y + w * z), length - 2 * (x * x + z * z));
        }
        return new Vector3(Degrees(pitch), Degrees(yaw), Degrees(roll));
    }

    /// <summary>An angle brought into 0 up to 360.</summary>
    public static float Wrap(float degrees)
    {
        var wrapped = degrees % 360f;
        if (wrapped < 0)
            wrapped += 360f;
        return wrapped >= 360f ? 0f : wrapped;
    }

    /// <summary>The shortest turn from one angle to another, -180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        var turn = Wrap(to - from);
        return turn > 180f ? turn - 360f : turn;
    }

    public static float Between(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0f : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1f, 1f)) * ToDegrees;
    }

    /// <summary>The rotation whose forward axis is the given direction, kept upright towards <paramref name="up"/>.</summary>
    public static Quaternion Look(Vector3 forward, Vector3? up = null)
    {
        if (forward.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var x = Vector3.Cross(up ?? Vector3.UnitY, z);
        if (x.LengthSquared() < 1e-10f)
            x = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? -Vector3.UnitZ * MathF.Sign(z.Y) : Vector3.UnitY, z);
        x = Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>The shortest rotation that takes one direction onto another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Vector3.Normalize(from);
        to = Vector3.Normalize(to);
        var dot = Vector3.Dot(from, to);
        if (dot < -0.999999f)
        {
            var side = Vector3.Cross(Vector3.UnitX, from);
            if (side.LengthSquared() < 1e-6f)
                side = Vector3.Cross(Vector3.UnitY, from);
            return Quaternion.CreateFromAxisAngle(Vector3.Normalize(side), MathF.PI);
        }
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + dot));
    }

    private static float Degrees(double radians)
    {
        var degrees = radians * 180 / Math.PI;
        var whole = Math.Round(degrees);
        if (Math.Abs(degrees - whole) < Resolution)
            degrees = whole;
        return Wrap((float)degrees);
    }
}
