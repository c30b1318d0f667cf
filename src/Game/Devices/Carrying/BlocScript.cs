namespace Velorn.Game.Devices;

/// <summary>
/// A carryable thing: a cube, or another thing depending on its flags. It is picked up and put down by key press,
/// activates pressure plates, and respawns when it is lost.
/// </summary>
public sealed partial class BlocScript : Component, IRemembersStart
{
    public bool isLog;
    public bool isPandora;
    public bool isBook;
    public bool isPowerCore;
    public bool isTablet;
    public bool isEncryptionKey;

    /// <summary>A dialog comments the first wrong slot.</summary>
    public bool playFirstWrongInsert = true;
    public bool isMirror;

    /// <summary>For a mirror: the middle of the place where it is missing, looking the way the player should. Optional.</summary>
    public SceneObject? emptyPlace;

    /// <summary>For a mirror: where it stands when nobody has taken it. Put down beside it, or lost, it goes back there. Optional.</summary>
    public SceneObject? home;

    /// <summary>Which of the two holds it.</summary>
    private SceneObject? heldBy;

    /// <summary>It was put down in the empty place, and is held in the light.</summary>
    public bool IsInPlace => heldBy.Exists() && heldBy == emptyPlace;

    public bool IsHome => heldBy.Exists() && heldBy == home;

    public RigidBody? m_rigidbody;
    public BoxCollider? m_boxCollider;

    /// <summary>It can be used and shows a prompt.</summary>
    public bool canBeUsed = true;

    /// <summary>From farther away than this, in metres from the eye, it can't be taken.</summary>
    public float reach = float.MaxValue;

    /// <summary>It activates plates.</summary>
    public bool activateSwitches = true;

    /// <summary>Makes it flee from the player. Optional.</summary>
    public AvoidPlayer? m_avoidPlayer;

    public EventList onPickup = new();
    public EventList onDrop = new();
    public EventList onFirstPickup = new();

    private MovingPlatformProxy? platformProxy;

    private static Controls? Player => Controls.Instance;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>It can be inserted into slots.</summary>
    private bool FitsSlots => isPowerCore || isTablet;

    internal bool IsPlainCube => !(isLog || isPandora || isBook || FitsSlots || isMirror);

    private bool IsOffered => ActivableController.activeCube == this;

    /// <summary>Half its size, in metres.</summary>
    private Vector3 HalfSize => (m_boxCollider?.Size ?? Vector3.One) * Object.WorldScale / 2;

    /// <summary>The same along the hand's axes.</summary>
    internal Vector3 HeldHalf => Vector3.Abs(Vector3.Transform(HalfSize, grip));

    /// <summary>Disabled at rest to save time. It is only updated in the player's hands and on conveyors.</summary>
    public BlocScript() => Enabled = false;

    protected override void OnCreate()
    {
        isLog |= Object.Name == "Log";
        isPandora |= Object.Name is "PandorasBox" or "PandorasBox2";
        m_rigidbody ??= Get<RigidBody>();
        m_boxCollider ??= Get<BoxCollider>();
        platformProxy = Get<MovingPlatformProxy>();
        FindSounds();
        WatchHeight();
    }

    protected override void OnDisable()
    {
        // Deactivated while carried, for example by a cinematic: free the player's hands.
        if (!activated || Object.ActiveInHierarchy || Session.IsLeaving)
            return;
        Release();
        ForgetOffer();
    }

    protected override void OnDestroy()
    {
        if (IsOffered)
            ActivableController.Instance?.RemoveActivationIconFromCurrentObject();
        HidePrompt();
        LeavePlate();
    }

    /// <summary>Picks it up, or puts it down if it can stand here.</summary>
    public void FingerHit()
    {
        if (!activationIcon && !isBook || !canBeUsed)
            return;
        if (!activated)
        {
            ActivateBloc(false);
            Hud.HideInteractionSign(isDone: true);
            audioSource?.PlayOnce(cubePickupSound);
        }
        else if (!m_validPosition)
        {
            RefuseDrop();
            return;
        }
        else if (ReachForSlot() || HandController.Instance is { } hand && hand.PutsDownSoon(this))
        {
            return;
        }
        else
        {
            DeactivateBloc(false);
            Hud.HideInteractionSign(isDone: true);
            KeepFromClimbing();
        }
        ChangeIconString();
    }

    /// <summary>A cube dropped in mid-air can't be picked up again at once; otherwise the player could climb on it.</summary>
    private void KeepFromClimbing()
    {
        if (Player is { } player && player.view.Head.WorldAngles.X is > 45 and <= 90
            && (!player.ground.Object.Exists() || player.ground.Object == Object))
            SetTemporarilyUnavailble(0.25f);
    }

    public void SetCanBeUsed(bool _state) => canBeUsed = _state;

    public void SetTemporarilyUnavailble(float _duration)
    {
        CancelCalls(nameof(BeAvailable));
        canBeUsed = false;
        CallLater(nameof(BeAvailable), _duration);
    }

    public void BeAvailable() => canBeUsed = true;

    /// <summary>Whether it can press plates now.</summary>
    public bool GetCurrentCanActivate() => activateSwitches && !activated;
}
