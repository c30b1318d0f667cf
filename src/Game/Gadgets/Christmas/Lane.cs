namespace Velorn.Game.Gadgets;

/// <summary>A way with corners, to tell how far two places are apart for somebody who must walk round the walls.</summary>
public sealed class Lane
{
    /// <summary>A place above another belongs to another part of the way.</summary>
    private const float PerMetreOfHeight = 4;

    private readonly Vector3[] corners;
    private readonly float[] metres;

    public Lane(params Vector3[] corners)
    {
        this.corners = corners;
        metres = new float[corners.Length];
        for (var i = 1; i < corners.Length; i++)
            metres[i] = metres[i - 1] + Vector3.Distance(corners[i - 1], corners[i]);
    }

    /// <summary>Metres from the beginning to the point that is nearest to a place.</summary>
    public float Find(Vector3 place)
    {
        var (found, nearest) = (0f, float.PositiveInfinity);
        for (var i = 1; i < corners.Length; i++)
        {
            var (from, way) = (corners[i - 1], corners[i] - corners[i - 1]);
            var part = Math.Clamp(Vector3.Dot(place - from, way) / way.LengthSquared(), 0, 1);
            var off = place - (from + way * part);
            var away = (off * new Vector3(1, PerMetreOfHeight, 1)).Length();
            if (away < nearest)
                (found, nearest) = (float.Lerp(metres[i - 1], metres[i], part), away);
        }
        return found;
    }

    public T? Nearest<T>(float here, IEnumerable<T> things) where T : Component =>
        things.MinBy(one => MathF.Abs(Find(one.Object.Position) - here));

    /// <summary>Where to look from here to get to a place: along the way, or at the place itself when it is near.</summary>
    public Vector3 Towards(float here, Vector3 place, float ahead)
    {
        var left = Find(place) - here;
        return MathF.Abs(left) <= ahead ? place : At(here + MathF.CopySign(ahead, left));
    }

    private Vector3 At(float along)
    {
        var i = Array.FindIndex(metres, 1, mark => mark >= along);
        return i < 0 ? corners[^1] : Vector3.Lerp(corners[i - 1], corners[i], (along - metres[i - 1]) / (metres[i] - metres[i - 1]));
    }
}
