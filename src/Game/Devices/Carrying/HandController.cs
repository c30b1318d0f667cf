namespace Velorn.Game.Devices;

/// <summary>
/// Computes where a carried thing is held and whether it can be put down there. The place follows the view:
/// looking down puts it at the player's feet, looking up lifts it onto a ledge.
/// </summary>
public sealed partial class HandController : Component
{
    private static HandController? instance;

    /// <summary>The layers that things can stand on.</summary>
    public int m_layer = GameLayers.Ground;

    /// <summary>The layers that block putting down.</summary>
    public int m_invalidPositionLayer = GameLayers.Ground;

    /// <summary>Books and tablets are held where they can be read.</summary>
    public SceneObject? handTablet;
    public SceneObject? handBook;

    private readonly Collider[] touched = new Collider[16];
    private Controls? controlScript;
    private bool canDrop = true;
    private bool isRotatingMirror;

    /// <summary>The instance of the level's player, or null.</summary>
    public static HandController? Instance => instance.Exists() ? instance : null;

    public static bool IsRotatingMirror => Instance?.isRotatingMirror ?? false;

    protected override void OnCreate() => instance = this;

    protected override void OnStart() => controlScript ??= Controls.Instance;

    public static void SetIsRotatingMirror(bool state)
    {
        if (Instance is { } hand)
            hand.isRotatingMirror = state;
    }

    /// <summary>Called when another thing is carried.</summary>
    public void UpdateOffset()
    {
        isFresh = true;
        isPuttingDown = false;
        if (controlScript?.belongings.Cube is { } held && held.Exists())
            FindPlace(controlScript, held);
    }

    /// <summary>After everything has moved, especially the camera.</summary>
    protected override void OnLateFrame()
    {
        if (controlScript?.belongings.Cube is not { activated: true } held || !held.Exists())
            return;
        if (controlScript is { control.IsWatching: true } && held.isMirror && !isFresh)
            LeaveMirrorBehind(held);
        else
            FindPlace(controlScript, held);
        HoldTablet(controlScript);
        if (IsInVeil)
        {
            held.RespawnOrEnd();
            return;
        }
        held.Follow(this);
        if (held is { activated: true, inTransition: false })
        {
            CheckCollision(held);
            PutDownOnArrival(held);
        }
    }

    /// <summary>Checks whether the carried thing can be put down here, and tells it.</summary>
    public void CheckCollision(BlocScript? activeBloc)
    {
        if (!activeBloc.Exists())
            return;
        if (hasRoom)
            activeBloc.RememberRoom(DropPose);
        SetCanDrop(activeBloc, hasRoom || activeBloc.isAtPowerCoreInsertPosition || activeBloc.isMirror && PlaceBeside(activeBloc) != null);
    }

    /// <summary>
    /// Whether there is enough room around it. Low things, steps and other cubes don't count.
    /// The Pandora box must not be put between a wall and the player.
    /// </summary>
    /// <param name="isStacked">On a cube, there is as much room as that one has: it may stand at a wall.</param>
    private bool HasRoom(BlocScript held, Vector3 place, float turned, bool isStacked = false)
    {
        // What stands at a wall touches it.
        if (SizeThatFits(place, Turned(turned), touch: isStacked ? 0.01f : 0) < 1)
            return false;
        var ahead = controlScript is { movingCharacter: true } ? 3.4f : 3;
        var room = half * (held.isPandora ? new Vector3(ahead, 2, 2) : isStacked ? new Vector3(0.97f) : new Vector3(1.2f));
        float low = place.Y + half.Y * 0.25f, high = place.Y + room.Y;
        var found = World.Physics.BoxOverlaps(place with { Y = (low + high) / 2 }, room with { Y = (high - low) / 2 },
            Turned(turned), touched, m_invalidPositionLayer, hitTriggers: false);
        foreach (var collider in touched.AsSpan(0, found))
        {
            if (collider.Body?.Get<BlocScript>() == null)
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
