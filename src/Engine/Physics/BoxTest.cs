/*
 * Projects a box and an obstacle onto the axes that could separate them. The constructor does all
 * the work: it feeds each axis to Try, which narrows the stretch of travel in which the two
 * overlap and keeps the widest gap. Gap runs this without movement and reads the gap, while Sweep
 * runs it with a direction and reads the entry. Both then ask Touch for a contact point.
 */
namespace Velorn.Engine.Physics;

/// <summary>Tests a box against another box or a triangle with the separating axis theorem.</summary>
internal struct BoxTest
{
    private readonly RoundedBox box;
    private readonly Obstacle obstacle;
    private readonly Vector3 move;
    private float enter = float.NegativeInfinity;
    private float exit = float.PositiveInfinity;
    private Vector3 entrySide;
    /// <summary>
    /// The largest gap on one axis; when negative on all axes, the shallowest overlap and so the
    /// shortest way out.
    /// </summary>
    private float gap = float.NegativeInfinity;
    private Vector3 gapSide;

    private BoxTest(in RoundedBox box, in Obstacle obstacle, Vector3 move)
    {
        this.box = box;
        this.obstacle = obstacle;
        this.move = move;
        Try(box.X);
        Try(box.Y);
        Try(box.Z);
        if (obstacle.IsTriangle)
        {
            var face = obstacle.Triangle;
            Try(face.Normal);
            TryAcross(face.B - face.A);
            TryAcross(face.C - face.B);
            TryAcross(face.A - face.C);
        }
        else
        {
            Try(obstacle.Box.X);
            Try(obstacle.Box.Y);
            Try(obstacle.Box.Z);
            TryAcross(obstacle.Box.X);
            TryAcross(obstacle.Box.Y);
            TryAcross(obstacle.Box.Z);
        }
    }

    /// <summary>The gap between them; exact when they touch or overlap.</summary>
    public static Gap Gap(in RoundedBox box, in Obstacle obstacle)
    {
        var test = new BoxTest(box, obstacle, Vector3.Zero);
        return new Gap(test.gap, test.gapSide, Touch(box, obstacle));
    }

    /// <summary>How far the box gets in a direction. False when it passes by or overlaps from the start.</summary>
    public static bool Sweep(in RoundedBox box, in Obstacle obstacle, Vector3 direction, float limit,
        out float distance, out Gap gap)
    {
        var test = new BoxTest(box, obstacle, direction);
        distance = test.enter;
        gap = default;
        // An entry after the exit means that the axes never overlap all at once, and a negative
        // one that contact began behind the start. On false, distance may be negative or infinite.
        if (test.enter > test.exit || test.enter < 0 || test.enter > limit)
            return false;
        var arrived = box;
        arrived.Centre += direction * distance;
        gap = new Gap(0, test.entrySide, Touch(arrived, obstacle));
        return true;
    }

    /// <summary>A common point, found by alternating projections.</summary>
    private static Vector3 Touch(in RoundedBox box, in Obstacle obstacle)
    {
        // The last projection is onto the obstacle, so the point lies there even if the rounds
        // have not converged.
        var point = box.Centre;
        for (var i = 0; i < 8; i++)
            point = obstacle.ClosestPoint(box.ClosestPoint(point));
        return point;
    }

    private void TryAcross(Vector3 edge)
    {
        TryEdge(Vector3.Cross(box.X, edge));
        TryEdge(Vector3.Cross(box.Y, edge));
        TryEdge(Vector3.Cross(box.Z, edge));
    }

    private void TryEdge(Vector3 axis)
    {
        // Nearly parallel edges give a cross product too short to yield a reliable direction.
        var length = axis.Length();
        if (length > 1e-4f)
            Try(axis / length);
    }

    private void Try(Vector3 axis)
    {
        float place, reach;
        if (obstacle.IsTriangle)
        {
            float a = Vector3.Dot(obstacle.Triangle.A, axis), b = Vector3.Dot(obstacle.Triangle.B, axis),
                c = Vector3.Dot(obstacle.Triangle.C, axis);
            float low = MathF.Min(a, MathF.Min(b, c)), high = MathF.Max(a, MathF.Max(b, c));
            place = (low + high) * 0.5f;
            reach = (high - low) * 0.5f;
        }
        else
        {
            place = Vector3.Dot(obstacle.Box.Centre, axis);
            reach = obstacle.Box.Reach(axis);
        }
        // From here on, place is the obstacle's offset from the box and reach the sum of both half
        // extents.
        place -= Vector3.Dot(box.Centre, axis);
        reach += box.Reach(axis);

        // Edges only count when they are clearly better: faces give more stable normals.
        var apart = MathF.Abs(place) - reach;
        if (apart > gap + 1e-5f)
            (gap, gapSide) = (apart, place > 0 ? -axis : axis);

        var speed = Vector3.Dot(move, axis);
        if (MathF.Abs(speed) < 1e-7f)
        {
            // Without movement along this axis a gap never closes, so the sweep must miss; merely
            // touching counts as apart.
            if (apart >= 0)
                exit = float.NegativeInfinity;
            return;
        }
        // With place 3, reach 1 and speed 1, overlap lasts from 2 to 4. Negative speed reverses
        // the two, hence the swap.
        float from = (place - reach) / speed, to = (place + reach) / speed;
        if (speed < 0)
            (from, to) = (to, from);
        if (from > enter + 1e-6f)
            (enter, entrySide) = (from, speed > 0 ? -axis : axis);
        exit = MathF.Min(exit, to);
    }
}
