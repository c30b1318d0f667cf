namespace Velorn.Game.Gadgets;

/// <summary>A way with corners, to lead somebody who must walk round the walls.</summary>
public sealed class Lane
{
    /// <summary>A place above another belongs to another part of the way.</summary>
    private const float PerMetreOfHeight = 4;

    /// <summary>Parts of the way that are side by side: it leads into a yard and out of it again.</summary>
    private const float Beside = 1;

    /// <summary>Metres from which a corner is reached, and the next one counts.</summary>
    private const float Reached = 3;

    private readonly Vector3[] corners;
    private readonly float[] metres;

    public Lane(params Vector3[] corners)
    {
        this.corners = corners;
        metres = new float[corners.Length];
        for (var i = 1; i < corners.Length; i++)
            metres[i] = metres[i - 1] + Vector3.Distance(corners[i - 1], corners[i]);
    }

    public T? Nearest<T>(Vector3 here, IEnumerable<T> things) where T : Component => things.MinBy(one =>
    {
        var (from, to) = Between(here, one.Object.Position);
        return MathF.Abs(to - from);
    });

    /// <summary>
    /// Where to go from here to get to a place: to the next corner, or to the place itself when none is left. While that is
    /// still hidden, to the corner behind which it lies, or back to the way.
    /// </summary>
    public Vector3 Towards(Vector3 here, Vector3 place, Func<Vector3, bool> isInSight)
    {
        var (from, to) = Between(here, place);
        var between = Enumerable.Range(0, corners.Length).Where(i => metres[i] > MathF.Min(from, to) && metres[i] < MathF.Max(from, to))
            .OrderBy(i => MathF.Abs(metres[i] - from)).ToLookup(i => MathF.Abs(metres[i] - from) > Reached, i => corners[i]);
        var next = between[true].Append(place).First();
        if (isInSight(next))
            return next;
        return between[false].Reverse().Append(At(from)).Where(stop => Vector3.Distance(here, stop) > Beside && isInSight(stop)).Append(next).First();
    }

    private Vector3 At(float along)
    {
        var i = Math.Clamp(Array.FindIndex(metres, one => one > along), 1, corners.Length - 1);
        return Vector3.Lerp(corners[i - 1], corners[i], (along - metres[i - 1]) / (metres[i] - metres[i - 1]));
    }

    /// <summary>Both places along the way, in metres from its beginning. Where it passes one of them twice, the shorter way counts.</summary>
    private (float From, float To) Between(Vector3 here, Vector3 place)
    {
        var (starts, ends) = (Find(here), Find(place));
        return starts.SelectMany(_ => ends, (from, to) => (from, to)).MinBy(way => MathF.Abs(way.to - way.from));
    }

    private float[] Find(Vector3 place)
    {
        var found = new (float Along, float Away)[corners.Length - 1];
        for (var i = 1; i < corners.Length; i++)
        {
            var (from, way) = (corners[i - 1], corners[i] - corners[i - 1]);
            var part = Math.Clamp(Vector3.Dot(place - from, way) / way.LengthSquared(), 0, 1);
            var off = place - (from + way * part);
            found[i - 1] = (float.Lerp(metres[i - 1], metres[i], part), (off * new Vector3(1, PerMetreOfHeight, 1)).Length());
        }
        var nearest = found.Min(one => one.Away);
        return [.. found.Where(one => one.Away < nearest + Beside).Select(one => one.Along)];
    }
}
