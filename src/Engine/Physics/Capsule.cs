namespace Velorn.Engine.Physics;

/// <summary>A capsule, with exact distances to all kinds of obstacles. Used for the player's movement.</summary>
/// <param name="Centre">The middle of the line.</param>
/// <param name="Arm">From the middle to one end of the line.</param>
internal readonly record struct Capsule(Vector3 Centre, Vector3 Arm, float Radius)
{
    /// <summary>Closer than this counts as touching when something moves up to an obstacle.</summary>
    private const float Accuracy = 1e-4f;

    private const float Tiny = 1e-7f;

    /// <summary>The capsule or ball that a shape is; a shape with edges is none.</summary>
    public static bool TryFrom(in RoundedBox shape, out Capsule capsule)
    {
        capsule = new Capsule(shape.Centre, shape.Y * shape.Half.Y, shape.Radius);
        return shape.Half is { X: 0, Z: 0 };
    }

    public Bounds Bounds => Bounds.Around(Centre, Vector3.Abs(Arm) + new Vector3(Radius));

    public Gap GapTo(in Obstacle obstacle) => obstacle.IsTriangle ? GapTo(obstacle.Triangle) : GapTo(obstacle.Box);

    /// <summary>
    /// How far the capsule can move until the gap is as small as requested. False when it never gets that close, or is
    /// that close already and moving away.
    /// </summary>
    public bool Sweep(in Obstacle obstacle, Vector3 direction, float limit, float closeness, out float distance, out Gap gap)
    {
        // Along a straight way the gap to a convex thing first shrinks and then grows, bending one way only. So
        // going on by what the present closing speed allows never goes too far, and a gap that does not shrink
        // any more has been passed.
        distance = 0;
        var at = this;
        for (var step = 0; ; step++)
        {
            gap = at.GapTo(obstacle);
            var closing = -Vector3.Dot(gap.Normal, direction);
            if (closing < 1e-5f)
                return false;
            var left = gap.Distance - closeness;
            if (left <= Accuracy || step == 32)
                return left <= Accuracy * 10;
            distance += left / closing;
            if (distance > limit)
                return false;
            at = this with { Centre = Centre + direction * distance };
        }
    }

    public Gap GapTo(in RoundedBox box)
    {
        var middle = box.ToLocal(Centre - box.Centre);
        var arm = box.ToLocal(Arm);
        var nearest = middle + arm * NearestOnLine(middle, arm, box.Half);
        var inner = Vector3.Clamp(nearest, -box.Half, box.Half);
        var between = nearest - inner;
        var squared = between.LengthSquared();
        if (squared < 1e-10f)
            return WayOut(box, middle, arm);
        var distance = MathF.Sqrt(squared);
        var normal = box.ToWorld(between / distance);
        return new Gap(distance - Radius - box.Radius, normal, box.Centre + box.ToWorld(inner) + normal * box.Radius);
    }

    /// <summary>
    /// Where on the line, -1 to 1, it is nearest to the box. The squared distance bends one way along the
    /// line, and its slope is straight between the places where the line passes a side of the box.
    /// </summary>
    private static float NearestOnLine(Vector3 middle, Vector3 arm, Vector3 half)
    {
        if (arm.LengthSquared() < Tiny)
            return 0;
        var search = new SlopeSearch(middle, arm, half);
        search.Try(-1);
        search.Try(1);
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(arm[axis]) < Tiny)
                continue;
            search.Try((half[axis] - middle[axis]) / arm[axis]);
            search.Try((-half[axis] - middle[axis]) / arm[axis]);
        }
        return search.Zero;
    }

    private struct SlopeSearch(Vector3 middle, Vector3 arm, Vector3 half)
    {
        private float falling = -1, fallingSlope;
        private float rising = 1, risingSlope;
        private float firstFlat = 2, lastFlat = -2;

        public void Try(float at)
        {
            if (at is < -1 or > 1)
                return;
            var point = middle + arm * at;
            var slope = Vector3.Dot(point - Vector3.Clamp(point, -half, half), arm);
            if (slope < -Tiny)
            {
                if (at >= falling)
                    (falling, fallingSlope) = (at, slope);
            }
            else if (slope > Tiny)
            {
                if (at <= rising)
                    (rising, risingSlope) = (at, slope);
            }
            else
            {
                firstFlat = MathF.Min(firstFlat, at);
                lastFlat = MathF.Max(lastFlat, at);
            }
        }

        public readonly float Zero
        {
            get
            {
                // Where it runs along the box, the middle of that stretch is the steadiest answer.
                if (firstFlat <= lastFlat)
                    return (firstFlat + lastFlat) * 0.5f;
                if (fallingSlope == 0)
                    return -1;
                if (risingSlope == 0)
                    return 1;
                return falling + (rising - falling) * fallingSlope / (fallingSlope - risingSlope);
            }
        }
    }

    /// <summary>The line crosses the box: the shortest way out, by its faces and past its edges.</summary>
    private Gap WayOut(in RoundedBox box, Vector3 middle, Vector3 arm)
    {
        var depth = float.MaxValue;
        var way = Vector3.UnitY;
        for (var axis = 0; axis < 3; axis++)
        {
            var side = Vector3.Zero;
            side[axis] = 1;
            Consider(side, box.Half[axis] + MathF.Abs(arm[axis]));
            var edge = Vector3.Cross(arm, side);
            var length = edge.Length();
            if (length > 1e-4f)
                Consider(edge / length, Vector3.Dot(Vector3.Abs(edge / length), box.Half));
        }
        var normal = box.ToWorld(way);
        return new Gap(-depth - Radius - box.Radius, normal, box.ClosestPoint(Centre));

        void Consider(Vector3 axis, float reach)
        {
            var place = Vector3.Dot(middle, axis);
            var left = reach - MathF.Abs(place);
            if (left < depth)
                (depth, way) = (left, place < 0 ? -axis : axis);
        }
    }

    private Gap GapTo(in Triangle triangle)
    {
        Vector3 end1 = Centre - Arm, end2 = Centre + Arm;
        float side1 = Vector3.Dot(end1 - triangle.A, triangle.Normal), side2 = Vector3.Dot(end2 - triangle.A, triangle.Normal);
        if (side1 * side2 < 0)
        {
            var crossing = end1 + (end2 - end1) * (side1 / (side1 - side2));
            if (Vector3.DistanceSquared(crossing, triangle.ClosestPoint(crossing)) < 1e-8f)
            {
                // The line crosses the triangle: back to the side with the longer part.
                var front = side1 + side2 >= 0;
                var depth = front ? -MathF.Min(side1, side2) : MathF.Max(side1, side2);
                return new Gap(-depth - Radius, front ? triangle.Normal : -triangle.Normal, crossing);
            }
        }

        var nearest = new Nearest();
        nearest.Consider(end1, triangle.ClosestPoint(end1));
        nearest.Consider(end2, triangle.ClosestPoint(end2));
        nearest.Consider(end1, end2, triangle.A, triangle.B);
        nearest.Consider(end1, end2, triangle.B, triangle.C);
        nearest.Consider(end1, end2, triangle.C, triangle.A);
        var distance = MathF.Sqrt(nearest.Squared);
        var normal = distance > 1e-5f
            ? (nearest.Own - nearest.Other) / distance
            : side1 + side2 >= 0 ? triangle.Normal : -triangle.Normal;
        return new Gap(distance - Radius, normal, nearest.Other);
    }

    private struct Nearest()
    {
        public float Squared = float.MaxValue;
        public Vector3 Own, Other;

        public void Consider(Vector3 own, Vector3 other)
        {
            var squared = Vector3.DistanceSquared(own, other);
            if (squared < Squared)
                (Squared, Own, Other) = (squared, own, other);
        }

        /// <summary>The nearest points of two lines.</summary>
        public void Consider(Vector3 p, Vector3 pEnd, Vector3 q, Vector3 qEnd)
        {
            Vector3 u = pEnd - p, v = qEnd - q, w = p - q;
            float a = u.LengthSquared(), b = Vector3.Dot(u, v), c = v.LengthSquared();
            float d = Vector3.Dot(u, w), e = Vector3.Dot(v, w);
            var apart = a * c - b * b;
            var s = apart > 1e-9f ? Math.Clamp((b * e - c * d) / apart, 0, 1) : 0;
            var t = c > 1e-9f ? Math.Clamp((b * s + e) / c, 0, 1) : 0;
            s = a > 1e-9f ? Math.Clamp((b * t - d) / a, 0, 1) : 0;
            Consider(p + u * s, q + v * t);
        }
    }
}
