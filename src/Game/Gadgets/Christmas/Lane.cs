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

    public T? Nearest<T>(Vector3 here, IEnumerable<T> things) where T : Component => things.MinBy(one => Metres(here, one.Object.Position));

    /// <summary>How far it is from here to a place, along the way.</summary>
    public float Metres(Vector3 here, Vector3 place) => Between(here, place)[^1].Metres;

    /// <summary>
    /// Where to go from here to get to a place: to the next corner, or to the place itself when none is left. While that is
    /// still hidden, to the corner behind which it lies, or back to the way.
    /// </summary>
    public Vector3 Towards(Vector3 here, Vector3 place, Func<Vector3, bool> isInSight)
    {
        var way = Between(here, place);
        var between = way[1..^1].ToLookup(stop => stop.Metres > Reached, stop => stop.Place);
        var next = between[true].Append(place).First();
        if (isInSight(next))
            return next;
        return between[false].Reverse().Append(way[0].Place).Where(stop => Vector3.Distance(here, stop) > Beside && isInSight(stop)).Append(next).First();
    }

    private Vector3 At(float along)
    {
        var i = Math.Clamp(Array.FindIndex(metres, one => one >= along), 1, corners.Length - 1);
        return Vector3.Lerp(corners[i - 1], corners[i], (along - metres[i - 1]) / (metres[i] - metres[i - 1]));
    }

    /// <summary>The way from one place to another, with the metres to each corner. Where it passes one of them twice, the shorter way counts.</summary>
    private (Vector3 Place, float Metres)[] Between(Vector3 here, Vector3 place)
    {
        var (starts, ends) = (Find(here), Find(place));
        return starts.SelectMany(_ => ends, Cut).MinBy(way => way[^1].Metres)!;
    }

    /// <summary>Leaves out each yard that one would only enter to come back to the same corner.</summary>
    private (Vector3 Place, float Metres)[] Cut(float from, float to)
    {
        var passed = Enumerable.Range(0, corners.Length).Where(i => metres[i] > MathF.Min(from, to) && metres[i] < MathF.Max(from, to));
        var way = new List<(Vector3 Place, float Metres)> { (At(from), 0) };
        foreach (var corner in (from < to ? passed : passed.Reverse()).Select(i => corners[i]).Append(At(to)))
        {
            if (way.FindIndex(stop => stop.Place == corner) is >= 0 and var been)
                way.RemoveRange(been + 1, way.Count - been - 1);
            way.Add((corner, way[^1].Metres + Vector3.Distance(way[^1].Place, corner)));
        }
        return [.. way];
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
