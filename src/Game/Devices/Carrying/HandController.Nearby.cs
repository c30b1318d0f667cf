namespace Velorn.Game.Devices;

/// <summary>
/// Whoever holds a cube against a wall or a ledge wants it to stand there. It comes nearer until it has room, and only
/// if that is not enough it slides along the wall, no farther than he sees. As he moves, its place never leaps.
/// </summary>
public sealed partial class HandController
{
    /// <summary>Nearer, it would stand on his toes.</summary>
    private const float NearestStand = 1.05f;

    /// <summary>It does not fall down somewhere that he does not see.</summary>
    private const float DeepestFall = 1.2f;

    /// <summary>How finely places are tried, in metres and degrees, and how often the last step is halved.</summary>
    private const float Step = 0.1f, AsideStep = 10, MostAside = 40;
    private const int Halvings = 5;

    private int lastSide = 1;

    /// <summary>Where places are tried: the way ahead, and how high the cube is held.</summary>
    private Vector3 ahead;
    private float height;

    /// <summary>The cube stands elsewhere than the view alone would hold it.</summary>
    internal bool IsStandingAside { get; private set; }

    private bool FindRoomNearby(BlocScript held, Vector3 wanted, float yaw, ref Vector3 place, ref float turned)
    {
        ahead = (wanted - eyes) with { Y = 0 };
        height = MathF.Min(wanted.Y, eyes.Y - Lowered);
        var reach = ahead.Length();
        ahead /= reach;
        var steps = (int)MathF.Ceiling((reach - NearestStand) / Step);
        if ((Search(held, new(reach, 0), new(NearestStand, 0), steps) ?? FindAside(held)) is not { } found)
            return false;
        stackedOn = null;
        (place, turned) = (found, 0);
        if (PlateBelow(found) is { } plate)
        {
            var (middle, straight) = Above(plate.Object, plate.Object.Forward, found, yaw);
            if (HasRoom(held, middle, straight))
                (place, turned) = (middle, straight);
        }
        return true;
    }

    /// <summary>The nearer side. Before a wall that he faces both are as near, and it keeps to the one where it is.</summary>
    private Vector3? FindAside(BlocScript held)
    {
        for (var degrees = AsideStep; degrees <= MostAside; degrees += AsideStep)
        {
            foreach (var side in (ReadOnlySpan<int>)[lastSide, -lastSide])
            {
                if (Search(held, new(NearestStand, (degrees - AsideStep) * side), new(NearestStand, degrees * side), 1) is not { } found)
                    continue;
                lastSide = side;
                return found;
            }
        }
        return null;
    }

    /// <summary>The first place with room on a way between two, each told by its distance and its degrees aside.</summary>
    private Vector3? Search(BlocScript held, Vector2 from, Vector2 to, int steps)
    {
        for (var i = 1; i <= steps; i++)
        {
            if (Stand(held, Vector2.Lerp(from, to, (float)i / steps)) is not { } place)
                continue;
            float blocked = i - 1, free = i;
            for (var half = 0; half < Halvings; half++)
            {
                var middle = (blocked + free) / 2;
                if (Stand(held, Vector2.Lerp(from, to, middle / steps)) is { } farther)
                    (place, free) = (farther, middle);
                else
                    blocked = middle;
            }
            return place;
        }
        return null;
    }

    /// <summary>On the ground that he stands on or a little below it, on top of nothing, and with nothing between.</summary>
    private Vector3? Stand(BlocScript held, Vector2 where)
    {
        var way = Vector3.Transform(ahead * where.X, Angles.FromEuler(0, where.Y, 0));
        var place = Raise((eyes + way) with { Y = height }, out _);
        return place.Y <= eyes.Y - Lowered && HasRoom(held, place, 0)
            && World.Physics.RayCast(place, -Vector3.UnitY, half.Y + DeepestFall, out _, m_layer, hitTriggers: false)
            ? place : null;
    }
}
