namespace Velorn.Engine.Physics;

// How a way is bent by what stands in it. All sides that the capsule touches count together: where two of them
// meet it goes along their line, and it comes to rest where every way leads into one of them.
internal sealed partial class CapsuleWalk
{
    /// <summary>What remains of a wanted way after a hit: the nearest one to it that leads into nothing touched.</summary>
    private Vector3 Deflect(Vector3 wanted, in Hit hit)
    {
        Touch(hit, wanted);
        foreach (var (obstacle, _) in touched)
            sides.Add(capsule.GapTo(nearby[obstacle]).Normal);
        return Bend(wanted);
    }

    /// <summary>The same on the ground, where every side is as good as an upright wall.</summary>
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
            // Passed by, or met once more at another place.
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

    /// <summary>Of all straightened ways the longest is the nearest to the one that was wanted.</summary>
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
