namespace Velorn.Game.Devices;

/// <summary>
/// Finds a free place for a cube held against a wall or ledge. It comes nearer until it fits, and if that is
/// not enough, it moves sideways within the view. Its place changes smoothly with the player's movement.
/// </summary>
public sealed partial class HandController
{
    /// <summary>Closer, it would stand on the player's feet: straight ahead one side of it is before them, and aside a corner.</summary>
    private const float NearestAhead = 0.87f, NearestAside = 1.05f;

    /// <summary>It does not fall to a place that the player can't see.</summary>
    private const float DeepestFall = 1.2f;

    /// <summary>The search steps in metres and degrees, the largest angle, and how often the last step is halved.</summary>
    private const float Step = 0.1f, AsideStep = 10, MostAside = 40;
    private const int Halvings = 5;

    private int lastSide = 1;

    /// <summary>The horizontal view direction, and the height at which the cube is held.</summary>
    private Vector3 ahead;
    private float height;

    /// <summary>The cube was moved away from the normal place.</summary>
    internal bool IsStandingAside { get; private set; }

    private bool FindRoomNearby(BlocScript held, Vector3 wanted, float yaw, ref Vector3 place, ref float turned)
    {
        ahead = (wanted - eyes) with { Y = 0 };
        height = MathF.Min(wanted.Y, eyes.Y - Lowered);
        var reach = ahead.Length();
        ahead /= reach;
        var steps = (int)MathF.Ceiling((reach - NearestAhead) / Step);
        if ((Search(held, new(reach, 0), new(NearestAhead, 0), steps) ?? FindAside(held)) is not { } found)
            return false;
        stackedOn = null;
        (place, turned) = (found, 0);
        if (PlateBelow(held, found) is { } plate)
        {
            var (middle, straight) = Above(plate.Middle, plate.Side, found, yaw);
            if (HasRoom(held, middle, straight))
                (place, turned) = (middle, straight);
        }
        return true;
    }

    /// <summary>The nearer side. If both are equal, as in front of a wall, the side where it is already.</summary>
    private Vector3? FindAside(BlocScript held)
    {
        for (var degrees = AsideStep; degrees <= MostAside; degrees += AsideStep)
        {
            foreach (var side in (ReadOnlySpan<int>)[lastSide, -lastSide])
            {
                if (Search(held, new(NearestAside, (degrees - AsideStep) * side), new(NearestAside, degrees * side), 1) is not { } found)
                    continue;
                lastSide = side;
                return found;
            }
        }
        return null;
    }

    /// <summary>The first free place between two, each given as distance and angle.</summary>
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

    /// <summary>A place on the ground near the player's height, with a free line of sight.</summary>
    private Vector3? Stand(BlocScript held, Vector2 where)
    {
        var way = Vector3.Transform(ahead * where.X, Angles.FromEuler(0, where.Y, 0));
        var place = Raise((eyes + way) with { Y = height }, out _);
        return place.Y <= eyes.Y - Lowered && HasRoom(held, place, 0)
            && World.Physics.RayCast(place, -Vector3.UnitY, half.Y + DeepestFall, out _, m_layer, hitTriggers: false)
            && TipsTo(place, 0) == null ? place : null;
    }
}
