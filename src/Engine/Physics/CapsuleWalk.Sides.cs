namespace Velorn.Engine.Physics;

// Sliding along obstacles. All touched sides are considered together: between two of them the capsule slides
// along their common line, and it stops when every direction is blocked.
internal sealed partial class CapsuleWalk
{
    /// <summary>The remaining movement after a hit: the nearest direction that is not blocked.</summary>
    private Vector3 Deflect(Vector3 wanted, in Hit hit)
    {
        Touch(hit, wanted);
        foreach (var (obstacle, _) in touched)
            sides.Add(capsule.GapTo(nearby[obstacle]).Normal);
        return Bend(wanted);
    }

    /// <summary>The same for walking, where every side counts as a vertical wall.</summary>
    private Vector3 Deflect(Vector3 wanted, in Hit hit, Vector3 heading, Vector3 floor)
    {
        Touch(hit, heading);
        foreach (var (obstacle, way) in touched)
        {
            // The wall runs along the line where side and floor meet, seen from above.
            var along = Vector3.Cross(floor, capsule.GapTo(nearby[obstacle]).Normal) with { Y = 0 };
            if (along.LengthSquared() < 1e-6f)
                return Vector3.Zero;
            var wall = Vector3.Normalize(new Vector3(along.Z, 0, -along.X));
            sides.Add(Vector3.Dot(wall, way) > 0 ? -wall : wall);
        }
        return Bend(wanted);
    }

    private void Touch(in Hit hit, Vector3 heading)
    {
        sides.Clear();
        for (var i = touched.Count - 1; i >= 0; i--)
        {
            // It was passed, or is hit again at another place.
            if (touched[i].Obstacle == hit.Obstacle || capsule.GapTo(nearby[touched[i].Obstacle]).Distance > Skin + Slack)
                touched.RemoveAt(i);
        }
        touched.Add((hit.Obstacle, heading));
    }

    private Vector3 Bend(Vector3 wanted)
    {
        var best = Vector3.Zero;
        for (var i = 0; i < sides.Count; i++)
        {
            Consider(wanted - sides[i] * Vector3.Dot(wanted, sides[i]), ref best);
            for (var k = 0; k < i; k++)
            {
                var line = Vector3.Cross(sides[i], sides[k]);
                if (line.LengthSquared() > 1e-4f)
                    Consider(line * (Vector3.Dot(wanted, line) / line.LengthSquared()), ref best);
            }
        }
        return best;
    }

    /// <summary>Of all allowed directions, the longest movement is the nearest to the wanted one.</summary>
    private void Consider(Vector3 way, ref Vector3 best)
    {
        if (way.LengthSquared() <= best.LengthSquared())
            return;
        foreach (var side in sides)
        {
            if (Vector3.Dot(way, side) < -Tiny)
                return;
        }
        best = way;
    }
}
