namespace Velorn.Game.Devices;

/// <summary>
/// Where the player holds what he carries, and whether it may be put down there. The place follows the view: he looks
/// down to put something at his feet and up to lift it onto a ledge. It keeps above whatever lies under it, another
/// cube too, so that what is let go lands there.
/// </summary>
public sealed class HandController : Component
{
    /// <summary>How far below the line of sight things are held, so that one sees where one walks.</summary>
    private const float Lowered = 0.62f;

    /// <summary>A little more and a cube would stand on the player's toes.</summary>
    private const float NearestReach = 1.2f;

    /// <summary>Air between the held thing and what is under it.</summary>
    private const float Hover = 0.06f;

    /// <summary>
    /// A cube held this close over the middle of another one is drawn onto it, as far as it is once drawn. Otherwise it
    /// goes down beside it: nothing is ever left hanging on an edge.
    /// </summary>
    private const float StackNear = 0.45f, StackFar = 0.55f;

    /// <summary>The smallest that a held thing is drawn: before a wall that touches the player's nose.</summary>
    private const float SmallestSize = 0.12f;

    private static HandController? instance;

    /// <summary>What carries a held thing if it lies under it.</summary>
    public int m_layer = GameLayers.Ground;

    /// <summary>What a thing cannot be put into.</summary>
    public int m_invalidPositionLayer = GameLayers.Ground;

    /// <summary>Metres before the eyes.</summary>
    public float zOffset = 1.75f;
    public float zoffsetMirror = 1.4f;

    /// <summary>Where tablets and books are held, beside the view.</summary>
    public SceneObject? handTablet;

    private readonly HandSway sway = new();
    private readonly Collider[] touched = new Collider[16];
    private Controls? controlScript;
    private BlocScript? below;
    private BlocScript? stackedOn;
    private bool canDrop = true;
    private bool isRotatingMirror;
    private Vector3 shift;
    private Vector3 shiftRate;
    private float turn;
    private float turnRate;
    private bool isFresh = true;
    private bool fits;

    /// <summary>The hand of the level's player, or none.</summary>
    public static HandController? Instance => instance.Exists() ? instance : null;

    public static bool IsRotatingMirror => Instance?.isRotatingMirror ?? false;

    /// <summary>The carried cube is held over another one.</summary>
    public bool IsStacking => below.Exists();

    /// <summary>
    /// Less than 1 while a wall is too near. What is held then comes nearer and is drawn smaller, so that it looks the
    /// same to the player and never reaches into the wall.
    /// </summary>
    public float HeldSize { get; private set; } = 1;

    /// <summary>Where the carried thing stands upright if it is let go now.</summary>
    internal (Vector3 Position, Quaternion Rotation) DropPose { get; private set; }

    protected override void OnCreate() => instance = this;

    protected override void OnStart() => controlScript ??= Controls.Instance;

    public static void SetIsRotatingMirror(bool state)
    {
        if (Instance is { } hand)
            hand.isRotatingMirror = state;
    }

    /// <summary>Something else is carried now.</summary>
    public void UpdateOffset()
    {
        isFresh = true;
        if (controlScript?.currentActiveBloc is { } held && held.Exists())
            FindPlace(held);
    }

    /// <summary>After everything else has moved, the view above all.</summary>
    protected override void OnLateFrame()
    {
        if (controlScript?.currentActiveBloc is not { } held || !held.Exists() || !held.activated)
            return;
        FindPlace(held);
        held.Follow(this);
        if (held is { activated: true, inTransition: false })
            CheckCollision(held);
    }

    private void FindPlace(BlocScript held)
    {
        var view = controlScript!.gameCamera;
        var eyes = view.Position;
        var pitch = MathF.Asin(Math.Clamp(view.Forward.Y, -1, 1)) * Angles.ToDegrees;
        var yaw = controlScript.player.WorldAngles.Y;
        if (isFresh)
            sway.Rest(yaw, pitch, eyes.Y);
        var lag = sway.Follow(yaw, pitch, eyes.Y, Time.Delta);

        var reach = Vector3.Transform(new Vector3(0, -Lowered, held.isMirror ? zoffsetMirror : zOffset),
            Angles.FromEuler(-pitch - lag.Y, 0, 0));
        reach.Z = MathF.Max(reach.Z, NearestReach);
        var heading = Angles.FromEuler(0, yaw + lag.X, 0);
        var place = eyes + Vector3.Transform(reach, heading) + new Vector3(0, lag.Z, 0);
        var half = held.HalfSize;
        // It stays upright and turns a little less than the view: a heavy thing on a light hand.
        var rotation = Angles.FromEuler(lag.Y, yaw + lag.X * 2, -lag.X);

        var clear = place with { Y = HeightAbove(place, eyes.Y, half, heading) };
        if (held.IsPlainCube && below.Exists())
            clear = Stack(below, place, eyes.Y, half, heading);
        else
            stackedOn = null;
        var straight = stackedOn.Exists() ? TurnTo(stackedOn.Object, yaw) : 0;
        DropPose = (clear, heading * Angles.FromEuler(0, straight - 90, 0));
        var wanted = clear - place;
        shift = isFresh ? wanted : Smoothing.Damp(shift, wanted, ref shiftRate, wanted.Y > shift.Y ? 0.05f : 0.1f, Time.Delta);
        turn = isFresh ? straight : Smoothing.Damp(turn, straight, ref turnRate, 0.1f, Time.Delta);
        isFresh = false;
        place += shift;

        HeldSize = SizeThatFits(eyes, place, half, heading);
        // On its way up over something it is still in it, but would not be let go there.
        fits = HeldSize == 1 || wanted != shift && SizeThatFits(eyes, clear, half, heading) == 1;
        // A mirror tilts with the view, to send light where the player looks.
        if (held.isMirror)
            rotation = view.Rotation;
        Object.SetPose(Vector3.Lerp(eyes, place, HeldSize), rotation * Angles.FromEuler(0, turn - 90, 0));
    }

    /// <summary>How high a thing must be held there to clear what is under it.</summary>
    private float HeightAbove(Vector3 place, float eyes, Vector3 half, Quaternion heading)
    {
        below = null;
        var top = MathF.Max(place.Y, eyes);
        var way = top - place.Y + Hover;
        if (!World.Physics.BoxCast(place with { Y = top }, half, heading, -Vector3.UnitY, way, out var hit, m_layer, hitTriggers: false))
            return place.Y;
        below = hit.Object.Get<BlocScript>();
        return top - hit.Distance + Hover;
    }

    /// <summary>Onto the middle of another cube, or down beside it.</summary>
    private Vector3 Stack(BlocScript other, Vector3 place, float eyes, Vector3 half, Quaternion heading)
    {
        var under = other.Object;
        var away = (place - under.Position) with { Y = 0 };
        var ahead = FlatAxis(under, away);
        var aside = Vector3.Cross(Vector3.UnitY, ahead);
        var distance = Vector3.Dot(away, ahead);
        var isDrawn = distance < (other == stackedOn ? StackFar : StackNear);
        stackedOn = isDrawn ? other : null;
        // Turned cubes need more room than their sides.
        var clearance = other.HalfSize.X + half.X * (MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitX, heading), ahead))
            + MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, heading), ahead))) + 0.03f;
        var moved = isDrawn ? under.Position : under.Position + ahead * clearance + aside * Vector3.Dot(away, aside);
        moved.Y = place.Y;
        return moved with { Y = HeightAbove(moved, eyes, half, heading) };
    }

    /// <summary>The least that it must be turned to lie square on something.</summary>
    private static float TurnTo(SceneObject under, float yaw)
    {
        var side = MathF.Abs(under.Right.Y) < 0.7f ? under.Right : under.Forward;
        var off = Angles.Difference(yaw, MathF.Atan2(side.X, side.Z) * Angles.ToDegrees);
        return off - 90 * MathF.Round(off / 90);
    }

    /// <summary>The side of a cube on which something lies.</summary>
    private static Vector3 FlatAxis(SceneObject cube, Vector3 away)
    {
        var best = Vector3.UnitX;
        var most = float.MinValue;
        foreach (var axis in (ReadOnlySpan<Vector3>)[cube.Right, cube.Up, cube.Forward])
        {
            if (MathF.Abs(axis.Y) > 0.7f)
                continue;
            var flat = Vector3.Normalize(axis with { Y = 0 });
            var along = Vector3.Dot(away, flat);
            if (MathF.Abs(along) > most)
                (best, most) = (flat * MathF.Sign(along), MathF.Abs(along));
        }
        return best;
    }

    private float SizeThatFits(Vector3 eyes, Vector3 place, Vector3 half, Quaternion heading)
    {
        var way = place - eyes;
        var length = way.Length();
        var size = 1f;
        if (World.Physics.BoxCast(eyes, new Vector3(0.05f), heading, way, length, out var hit, m_invalidPositionLayer, hitTriggers: false))
            size = MathF.Max(SmallestSize, hit.Distance / length);
        if (!Reaches(size))
            return size;
        float free = SmallestSize, blocked = size;
        for (var i = 0; i < 7; i++)
        {
            var middle = (free + blocked) / 2;
            if (Reaches(middle))
                blocked = middle;
            else
                free = middle;
        }
        return free;

        bool Reaches(float scale) => World.Physics.BoxOverlaps(eyes + way * scale, half * scale, heading,
            m_invalidPositionLayer, hitTriggers: false);
    }

    /// <summary>Judges whether the carried thing may be put down where it is held, and tells it.</summary>
    public void CheckCollision(BlocScript? activeBloc)
    {
        if (activeBloc.Exists())
            SetCanDrop(activeBloc, activeBloc.isAtPowerCoreInsertPosition || fits && HasRoom(activeBloc));
    }

    /// <summary>
    /// Room to spare towards walls, so that nothing is wedged between them and the player. Low things, steps and other
    /// cubes do not count: one may stand beside them.
    /// </summary>
    private bool HasRoom(BlocScript held)
    {
        var half = held.HalfSize;
        var room = held.NeedsMuchRoom
            ? new Vector3(half.X * (controlScript!.movingCharacter ? 3.4f : 3), half.Y * 2, half.Z * 2)
            : half * 1.2f;
        var centre = DropPose.Position;
        float low = centre.Y + half.Y * 0.25f, high = centre.Y + room.Y;
        var found = World.Physics.BoxOverlaps(centre with { Y = (low + high) / 2 }, room with { Y = (high - low) / 2 },
            DropPose.Rotation, touched, m_invalidPositionLayer, hitTriggers: false);
        for (var i = 0; i < found; i++)
        {
            if (touched[i].Body?.Object.Get<BlocScript>() == null)
                return false;
        }
        return true;
    }

    public void SetCanDrop(BlocScript activeBloc, bool newState)
    {
        if (newState == canDrop && newState == activeBloc.m_validPosition && newState != activeBloc.hasErrorMaterials)
            return;
        activeBloc.SetCanDrop(newState);
        canDrop = newState;
    }
}
