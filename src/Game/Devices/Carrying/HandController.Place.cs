namespace Velorn.Game.Devices;

/// <summary>
/// The held thing keeps above whatever lies under it, so that it lands there when it is let go, and it never reaches
/// into a wall.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How far below the line of sight things are held, so that one sees where one walks.</summary>
    private const float Lowered = 0.62f;

    /// <summary>A little more and a cube would stand on the player's toes.</summary>
    private const float NearestReach = 1.2f;

    /// <summary>Air between the held thing and what is under it.</summary>
    private const float Hover = 0.06f;

    /// <summary>The smallest that a held thing is drawn: before a wall that touches the player's nose.</summary>
    private const float SmallestSize = 0.12f;

    /// <summary>The hand's own x axis points ahead, as the things in it are made.</summary>
    private static readonly Quaternion facing = Angles.FromEuler(0, -90, 0);

    /// <summary>Metres before the eyes.</summary>
    public float zOffset = 1.75f;
    public float zoffsetMirror = 1.4f;

    private readonly HandSway sway = new();

    // The held thing as a box: how large along the hand's axes, and how it stands.
    private Vector3 half;
    private Quaternion upright;
    private Vector3 eyes;

    /// <summary>On the way from where the view alone would hold it.</summary>
    private Vector3 shift;
    private Vector3 shiftRate;
    private float turn;
    private float turnRate;
    private bool isFresh = true;
    private bool hasRoom;

    /// <summary>
    /// Less than 1 while a wall is too near. What is held then comes nearer and is drawn smaller, so that it looks the
    /// same to the player and never reaches into the wall.
    /// </summary>
    public float HeldSize { get; private set; } = 1;

    /// <summary>Where the carried thing stands upright if it is let go now.</summary>
    internal (Vector3 Position, Quaternion Rotation) DropPose { get; private set; }

    private void FindPlace(Controls player, BlocScript held)
    {
        var view = player.gameCamera;
        eyes = view.Position;
        var pitch = MathF.Asin(Math.Clamp(view.Forward.Y, -1, 1)) * Angles.ToDegrees;
        var yaw = player.player.WorldAngles.Y;
        if (isFresh)
            sway.Rest(yaw, pitch, eyes.Y);
        var lag = sway.Follow(yaw, pitch, eyes.Y, Time.Delta);

        var reach = Vector3.Transform(new Vector3(0, -Lowered, held.isMirror ? zoffsetMirror : zOffset),
            Angles.FromEuler(-pitch - lag.Y, 0, 0));
        reach.Z = MathF.Max(reach.Z, NearestReach);
        var heading = Angles.FromEuler(0, yaw + lag.X, 0);
        var place = eyes + Vector3.Transform(reach, heading) + new Vector3(0, lag.Z, 0);
        (half, upright) = (held.HeldHalf, heading * facing);

        var (clear, straight) = Settle(held, place, yaw);
        hasRoom = HasRoom(held, clear, straight);
        IsStandingAside = !hasRoom && held.IsPlainCube && FindRoomNearby(held, place, yaw, ref clear, ref straight);
        hasRoom |= IsStandingAside;
        DropPose = (clear, Turned(straight));
        // It is seen where it will stand.
        Approach(clear - place, straight);
        place += shift;
        HeldSize = SizeThatFits(place);
        // It stays upright and turns a little less than the view: a heavy thing on a light hand. Only a mirror tilts
        // with the view, to send light where the player looks.
        var rotation = held.isMirror ? view.Rotation : Angles.FromEuler(lag.Y, yaw + lag.X * 2 + turn, -lag.X);
        Object.SetPose(Vector3.Lerp(eyes, place, HeldSize), rotation * facing);
    }

    private Quaternion Turned(float degrees) => upright * Angles.FromEuler(0, degrees, 0);

    private void Approach(Vector3 wantedShift, float wantedTurn)
    {
        if (isFresh)
        {
            (shift, turn, isFresh) = (wantedShift, wantedTurn, false);
            shiftRate = default;
            turnRate = 0;
            return;
        }
        shift = Smoothing.Damp(shift, wantedShift, ref shiftRate, wantedShift.Y > shift.Y ? 0.05f : 0.1f, Time.Delta);
        turn = Smoothing.Damp(turn, wantedTurn, ref turnRate, 0.1f, Time.Delta);
    }

    /// <summary>Raises a place until the thing clears what is under it, and tells what that is.</summary>
    private Vector3 Raise(Vector3 place, out SceneObject? under)
    {
        var top = MathF.Max(place.Y, eyes.Y);
        var isOver = World.Physics.BoxCast(place with { Y = top }, half, upright, -Vector3.UnitY, top - place.Y + Hover,
            out var hit, m_layer, hitTriggers: false);
        under = isOver ? hit.Object : null;
        return isOver ? place with { Y = top - hit.Distance + Hover } : place;
    }

    /// <summary>The largest size at which it reaches into nothing, on its way from the eyes to that place.</summary>
    private float SizeThatFits(Vector3 place)
    {
        const int Steps = 7;
        var way = place - eyes;
        var length = way.Length();
        var size = 1f;
        if (World.Physics.BoxCast(eyes, new Vector3(0.05f), upright, way, length, out var hit, m_invalidPositionLayer, hitTriggers: false))
            size = MathF.Max(SmallestSize, hit.Distance / length);
        if (!Touches(size))
            return size;
        float free = SmallestSize, blocked = size;
        for (var i = 0; i < Steps; i++)
        {
            var middle = (free + blocked) / 2;
            if (Touches(middle))
                blocked = middle;
            else
                free = middle;
        }
        return free;

        bool Touches(float scale) => World.Physics.BoxOverlaps(eyes + way * scale, half * scale, upright,
            m_invalidPositionLayer, hitTriggers: false);
    }
}
