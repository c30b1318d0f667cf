namespace Velorn.Game.Devices;

/// <summary>The held thing is kept above what is below it, so that it lands there, and out of walls.</summary>
public sealed partial class HandController
{
    /// <summary>How far below the view things are held, in metres, so that the way stays visible.</summary>
    private const float Lowered = 0.62f;

    /// <summary>Closer, a cube would stand on the player's feet.</summary>
    private const float NearestReach = 1.2f;

    /// <summary>The gap between the held thing and what is below it.</summary>
    private const float Hover = 0.06f;

    /// <summary>The smallest scale, directly at a wall.</summary>
    private const float SmallestSize = 0.12f;

    /// <summary>The hand's x axis points forward.</summary>
    private static readonly Quaternion facing = Angles.FromEuler(0, -90, 0);

    /// <summary>The distance from the eye, in metres.</summary>
    public float zOffset = 1.75f;
    public float zoffsetMirror = 1.4f;

    private readonly HandSway sway = new();

    // The half size along the hand's axes, and the rotation.
    private Vector3 half;
    private Quaternion upright;
    private Vector3 eyes;

    /// <summary>A smoothed offset from the normal place.</summary>
    private Vector3 shift;
    private Vector3 shiftRate;
    private float turn;
    private float turnRate;
    private bool isFresh = true;
    private bool hasRoom;

    /// <summary>
    /// Less than 1 close to a wall. The thing is then held closer and drawn smaller, so that it
    /// looks the same but does not reach into the wall.
    /// </summary>
    public float HeldSize { get; private set; } = 1;

    /// <summary>The pose in which it will stand when it is put down.</summary>
    internal (Vector3 Position, Quaternion Rotation) DropPose { get; private set; }

    private void FindPlace(Controls player, BlocScript held)
    {
        var view = player.view.Head;
        eyes = view.Position;
        FindVeil(held);
        var pitch = MathF.Asin(Math.Clamp(view.Forward.Y, -1, 1)) * Angles.ToDegrees;
        var yaw = player.player.WorldAngles.Y;
        if (isFresh)
        {
            sway.Rest(yaw, pitch, eyes.Y);
            (settled, settleRate, isSettling, mayComeBack, takenFrom) = (0, 0, false, false, eyes);
        }
        var lag = sway.Follow(yaw, pitch, eyes.Y, Time.Delta);

        var reach = held.isMirror ? new Vector3(0, -MirrorLowered, zoffsetMirror)
            : Vector3.Transform(new Vector3(0, -Lowered, zOffset), Angles.FromEuler(-pitch - lag.Y, 0, 0));
        reach.Z = MathF.Max(reach.Z, NearestReach);
        var heading = Angles.FromEuler(0, yaw + lag.X, 0);
        var place = eyes + Vector3.Transform(reach, heading) + new Vector3(0, lag.Z, 0);
        (half, upright) = (held.HeldHalf, heading * facing);

        var (clear, straight) = Settle(held, place, yaw);
        var rest = held.IsPlainCube && !IsStacking ? FindRest(held, clear, straight, yaw) : clear;
        clear = rest ?? clear;
        if (OnMeantCube(held, clear, yaw) is { } top)
            (rest, clear, straight) = (top.Place, top.Place, top.Turn);
        hasRoom = rest != null && HasRoom(held, clear, straight, isStacked: IsStacking);
        IsStandingAside = !hasRoom && held.IsPlainCube && FindRoomNearby(held, place, yaw, ref clear, ref straight);
        hasRoom |= IsStandingAside;
        DropPose = (clear, Turned(straight));
        // Show it where it will stand.
        Approach(clear - place, straight);
        place += shift;
        astray = FlatDistance(place, clear);
        HeldSize = SizeThatFits(place, Turned(turn));
        // It stays upright and turns slightly less than the view, which makes it feel heavy.
        var rotation = Angles.FromEuler(lag.Y, yaw + lag.X * 2 + turn, -lag.X);
        if (held.isMirror)
            (place, rotation) = HoldMirror(held, place, heading, yaw);
        Object.SetPose(Vector3.Lerp(eyes, place, HeldSize), rotation * facing);
        if (ReadingPlace(held) is { } reading)
            HeldSize = SizeThatFits(reading.Position, reading.Rotation);
    }

    private SceneObject? ReadingPlace(BlocScript held) => held.isBook ? handBook : held.isTablet ? handTablet : null;

    /// <summary>Where a thing is held. Books and tablets are brought closer to the eyes, too, if a wall is in the way.</summary>
    internal (Vector3 Place, Quaternion Rotation) PoseOf(BlocScript held) => ReadingPlace(held) is { } reading
        ? (Vector3.Lerp(eyes, reading.Position, HeldSize), reading.Rotation) : (Object.Position, Object.Rotation);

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

    /// <summary>Raises a place until the thing is free. Returns what is below it.</summary>
    private Vector3 Raise(Vector3 place, out SceneObject? under)
    {
        var top = MathF.Max(place.Y, eyes.Y);
        var isOver = World.Physics.BoxCast(place with { Y = top }, half, upright, -Vector3.UnitY, top - place.Y + Hover,
            out var hit, m_layer, hitTriggers: false);
        under = isOver ? hit.Object : null;
        return isOver ? place with { Y = top - hit.Distance + Hover } : place;
    }

    /// <summary>The largest scale at which nothing is in the way between the eye and that place.</summary>
    /// <param name="turned">How the thing is held there.</param>
    /// <param name="touch">How far it may reach into a wall, in metres.</param>
    private float SizeThatFits(Vector3 place, Quaternion turned, float touch = 0)
    {
        const int Steps = 7;
        var way = place - eyes;
        var length = way.Length();
        var size = SizeBeforeVeil(place);
        if (World.Physics.BoxCast(eyes, new Vector3(0.05f), upright, way, length, out var hit, m_invalidPositionLayer, hitTriggers: false))
            size = MathF.Min(size, MathF.Max(SmallestSize, hit.Distance / length));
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

        bool Touches(float scale) => World.Physics.BoxOverlaps(eyes + way * scale, (half - new Vector3(touch)) * scale, turned,
            m_invalidPositionLayer, hitTriggers: false);
    }
}
