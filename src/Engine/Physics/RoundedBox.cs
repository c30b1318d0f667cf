namespace Velorn.Engine.Physics;

/// <summary>
/// A box with rounded edges, used for every simple shape: a box has a radius of 0, a capsule is
/// a rounded line, a ball a rounded point.
/// </summary>
internal struct RoundedBox
{
    public Vector3 Centre;

    /// <summary>The unit directions of its edges.</summary>
    public Vector3 X, Y, Z;

    /// <summary>
    /// For rays, sides are enlarged by this, so that none passes between two adjacent
    /// tiles because of rounding.
    /// </summary>
    public const float Overhang = 1e-4f;

    /// <summary>Half the lengths of its edges, without the rounding.</summary>
    public Vector3 Half;

    public float Radius;

    public RoundedBox(Vector3 centre, Quaternion rotation, Vector3 half, float radius = 0)
    {
        Centre = centre;
        X = Vector3.Transform(Vector3.UnitX, rotation);
        Y = Vector3.Transform(Vector3.UnitY, rotation);
        Z = Vector3.Transform(Vector3.UnitZ, rotation);
        Half = half;
        Radius = radius;
    }

    /// <summary>A capsule that stands upright; the height counts the round ends.</summary>
    public static RoundedBox Upright(Vector3 centre, float height, float radius) => new()
    {
        Centre = centre,
        X = Vector3.UnitX,
        Y = Vector3.UnitY,
        Z = Vector3.UnitZ,
        Half = new Vector3(0, MathF.Max(0, height * 0.5f - radius), 0),
        Radius = radius,
    };

    /// <summary>Half the box along the world's axes that holds it.</summary>
    public readonly Vector3 Extents =>
        Vector3.Abs(X) * Half.X + Vector3.Abs(Y) * Half.Y + Vector3.Abs(Z) * Half.Z + new Vector3(Radius);

    /// <summary>From the centre to the nearest side.</summary>
    public readonly float Slimness => MathF.Min(Half.X, MathF.Min(Half.Y, Half.Z)) + Radius;

    public readonly Bounds Bounds => Bounds.Around(Centre, Extents);

    /// <summary>The same shape as seen from a place and a rotation.</summary>
    public readonly RoundedBox From(Vector3 position, Quaternion rotation)
    {
        var back = Quaternion.Conjugate(rotation);
        return this with
        {
            Centre = Vector3.Transform(Centre - position, back),
            X = Vector3.Transform(X, back),
            Y = Vector3.Transform(Y, back),
            Z = Vector3.Transform(Z, back),
        };
    }

    public readonly Vector3 ToLocal(Vector3 direction) =>
        new(Vector3.Dot(direction, X), Vector3.Dot(direction, Y), Vector3.Dot(direction, Z));

    public readonly Vector3 ToWorld(Vector3 local) => X * local.X + Y * local.Y + Z * local.Z;

    /// <summary>Its extent in a direction, without the rounding.</summary>
    public readonly float Reach(Vector3 direction) => Vector3.Dot(Vector3.Abs(ToLocal(direction)), Half);

    public readonly Vector3 ClosestPoint(Vector3 point)
    {
        var local = ToLocal(point - Centre);
        var inner = Vector3.Clamp(local, -Half, Half);
        var beyond = local - inner;
        var distance = beyond.Length();
        if (distance <= Radius)
            return point;
        return Centre + ToWorld(inner + beyond * (Radius / distance));
    }

    /// <summary>Where a ray meets it. A ray that starts inside does not.</summary>
    public readonly bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        if (Radius > 0)
            return RayCastRounded(origin, direction, limit, out distance, out normal);
        var from = ToLocal(origin - Centre);
        var along = ToLocal(direction);
        // Avoids a division by zero for directions parallel to a side.
        var steep = new Vector3(Slant(along.X), Slant(along.Y), Slant(along.Z));
        var middle = -from / steep;
        var reach = Vector3.Abs((Half + new Vector3(Overhang)) / steep);
        var (enter, exit) = (middle - reach, middle + reach);
        var first = MathF.Max(enter.X, MathF.Max(enter.Y, enter.Z));
        var axis = first == enter.X ? 0 : first == enter.Y ? 1 : 2;
        // The side that is met lies where it lies.
        distance = first + Overhang / MathF.Abs(steep[axis]);
        normal = default;
        if (distance < 0 || distance > MathF.Min(limit, MathF.Min(exit.X, MathF.Min(exit.Y, exit.Z))))
            return false;
        normal = (axis == 0 ? X : axis == 1 ? Y : Z) * -MathF.Sign(along[axis]);
        return true;
    }

    private static float Slant(float value) => MathF.Abs(value) > 1e-9f ? value : MathF.CopySign(1e-9f, value);

    private readonly bool RayCastRounded(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        var point = new Capsule(origin, Vector3.Zero, 0);
        var isHit = point.Sweep(new Obstacle { Box = this }, direction, limit, 0, out distance, out var gap);
        normal = gap.Normal;
        return isHit && point.GapTo(this).Distance >= 0;
    }
}
