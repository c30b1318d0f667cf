namespace Velorn.Game.Devices;

/// <summary>
/// A thing that can be carried: a cube, or by one of the flags something else. One press picks it up, the next puts
/// it down. It weighs on pressure plates, and comes back when it is lost.
/// </summary>
public sealed partial class BlocScript : Component, IRemembersStart
{
    public bool isLog;
    public bool isPandora;
    public bool isBook;
    public bool isPowerCore;
    public bool isTablet;
    public bool isEncryptionKey;

    /// <summary>The first wrong slot for a tablet is worth a word.</summary>
    public bool playFirstWrongInsert = true;
    public bool isMirror;

    public RigidBody? m_rigidbody;
    public BoxCollider? m_boxCollider;

    /// <summary>It answers presses and may be offered.</summary>
    public bool canBeUsed = true;

    /// <summary>It weighs on plates once it lies on them.</summary>
    public bool activateSwitches = true;
    public bool m_activateSwitchesWhileZeroG = true;

    /// <summary>A companion that makes it flee from the player.</summary>
    public AvoidPlayer? m_avoidPlayer;

    public EventList onPickup = new();
    public EventList onDrop = new();
    public EventList onFirstPickup = new();

    private MovingPlatformProxy? platformProxy;

    private static Controls? Player => Controls.Instance;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>Things that slots take.</summary>
    private bool FitsSlots => isPowerCore || isTablet;

    internal bool IsPlainCube => !(isLog || isPandora || isBook || FitsSlots || isMirror);

    private bool IsOffered => ActivableController.activeCube == this;

    /// <summary>From its middle to its faces.</summary>
    private Vector3 HalfSize => (m_boxCollider?.Size ?? Vector3.One) * Object.WorldScale / 2;

    /// <summary>The same along the hand's axes.</summary>
    internal Vector3 HeldHalf => Vector3.Abs(Vector3.Transform(HalfSize, grip));

    /// <summary>At rest it is off and costs nothing: it takes steps in the player's hands and on conveyors.</summary>
    public BlocScript() => Enabled = false;

    protected override void OnCreate()
    {
        m_rigidbody ??= Get<RigidBody>();
        m_boxCollider ??= Get<BoxCollider>();
        platformProxy = Get<MovingPlatformProxy>();
        FindSounds();
        WatchHeight();
    }

    protected override void OnDisable()
    {
        // Switched off in the player's hands, by a cinematic for example: they are empty then.
        if (!activated || Object.ActiveInHierarchy || MenuController.returningToMainMenu)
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

    /// <summary>Used by the player: takes it up, or puts it down if it can stand there.</summary>
    public void FingerHit()
    {
        if (!activationIcon && !isBook || !canBeUsed)
            return;
        if (!activated)
        {
            ActivateBloc(false);
            Hud.HideInteractionSign(false, false, true);
            audioSource?.PlayOnce(cubePickupSound);
        }
        else if (!m_validPosition)
        {
            RefuseDrop();
            return;
        }
        else
        {
            DeactivateBloc(false);
            Hud.HideInteractionSign(false, false, true);
            KeepFromClimbing();
        }
        ChangeIconString();
    }

    /// <summary>Whoever drops a cube under himself in mid-air cannot take it up again at once, and so climb on air.</summary>
    private void KeepFromClimbing()
    {
        if (Player is { } player && player.gameCamera.WorldAngles.X is > 45 and <= 90
            && (!player.currentGround.Exists() || player.currentGround == Object))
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

    public bool IsInHands() => activated;

    public bool IsInTransition() => inTransition;

    public bool IsInValidPosition() => m_validPosition;

    public bool GetCanBeUsed() => canBeUsed;

    public bool IsKinematic() => m_rigidbody is not { IsKinematic: false };

    /// <summary>It may weigh on plates right now.</summary>
    public bool GetCurrentCanActivate() => activateSwitches && !activated;

    public bool CanActivateSwitchesInZeroG() => m_activateSwitchesWhileZeroG;
}
