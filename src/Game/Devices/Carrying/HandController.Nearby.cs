namespace Velorn.Game.Devices;

/// <summary>
/// Whoever holds a cube against a wall or a ledge wants it to stand there. It goes to the nearest place in his view that
/// has room for it.
/// </summary>
public sealed partial class HandController
{
    /// <summary>Nearer, it would stand on his toes.</summary>
    private const float NearestStand = 1.05f;

    /// <summary>It does not fall down somewhere that he does not see.</summary>
    private const float DeepestFall = 1.2f;

    private static readonly float[] aside = [0, 20, -20, 40, -40, 60, -60];

    /// <summary>The cube stands elsewhere than it is held, if it is let go now.</summary>
    internal bool IsStandingAside { get; private set; }

    private bool FindRoomNearby(BlocScript held)
    {
        var wanted = DropPose.Position;
        if (fits && TryPlace(held, wanted))
            return true;
        var ahead = (wanted - eyes) with { Y = 0 };
        var reach = ahead.Length();
        foreach (var degrees in aside)
        {
            var way = Vector3.Transform(ahead / reach, Angles.FromEuler(0, degrees, 0));
            for (var far = MathF.Max(reach, NearestStand); far >= NearestStand; far -= 0.2f)
            {
                var place = eyes + way * far - new Vector3(0, Lowered, 0);
                if (CanStand(place) && TryPlace(held, place))
                    return IsStandingAside = true;
            }
        }
        return false;
    }

    /// <summary>On the ground that he stands on or a little below it, on top of nothing, and with nothing between.</summary>
    private bool CanStand(Vector3 place) => Raise(place, out _).Y <= place.Y && SizeThatFits(place) == 1
        && World.Physics.RayCast(place, -Vector3.UnitY, half.Y + DeepestFall, out _, m_layer, hitTriggers: false);

    /// <summary>
    /// As it is held, or square to the walls, which stand along the world's axes. Ahead it needs the most room: with its
    /// side to a wall it can stand nearer.
    /// </summary>
    private bool TryPlace(BlocScript held, Vector3 place)
    {
        var yaw = MathF.Round(MathF.Atan2(upright.Y, upright.W) * 2 * Angles.ToDegrees / 90) * 90;
        foreach (var rotation in (ReadOnlySpan<Quaternion>)[upright, Angles.FromEuler(0, yaw, 0), Angles.FromEuler(0, yaw + 90, 0)])
        {
            if (!HasRoom(held, (place, rotation)))
                continue;
            DropPose = (place, rotation);
            return true;
        }
        return false;
    }
}
