namespace Velorn.Game.Devices;

/// <summary>
/// A platform, lift or press that moves along a path of nodes and carries what stands on it. It is not updated while it
/// is stopped.
/// </summary>
public sealed partial class MovingPlatformController : KineEventTarget
{
    /// <summary>Within this distance, in metres, it has arrived.</summary>
    private const float Near = 0.01f;

    /// <summary>False for one that never moves.</summary>
    public bool movingPlatform = true;

    /// <summary>It is moving, or waiting at a node.</summary>
    public bool activated;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;
    public float speedrunModeMultiplier = 1;

    /// <summary>Also moves during cinematics.</summary>
    public bool activeDuringKine = true;

    /// <summary>When stopped, it heads back. For paths with two nodes.</summary>
    public bool revertIfMoving;

    /// <summary>A press. Also recognised by its name or its parent's tag.</summary>
    public bool isSmasher;

    /// <summary>Enables the kill zones below and above it automatically.</summary>
    public bool autoKillZoneEnabling = true;

    /// <summary>The surface to stand on.</summary>
    public Collider? platformCollider;

    /// <summary>It runs while all these pressure plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];

    public EventList onActivate = new();
    public EventList onDeactivate = new();

    /// <summary>Scales the speed that a jump gets from a rising platform, and limits it in metres a second; negative for no limit.</summary>
    public float verticalBoostMultiplier = 1;
    public float maxVerticalJumpPositiveBoost = -1;

    /// <summary>The movement in the last frame.</summary>
    public Vector3 currentVelocity;
    public bool currentlyMoving;

    /// <summary>The speed, including the node's factor and that of speed-run mode.</summary>
    public float rawUnitsPerSecond;
    public float accelerationMultiplier = 1;

    private float m_originalMovingSpeed;
    private bool allBlocSwitchesOn;
    private InterrupteurController? liftButtonController;
    private SceneObject? killzone, killzone2;

    private bool IsLift => Object.Tag == "Lift";

    private bool IsNamedSmasher => KillZones.IsSmasher(Object);

    /// <summary>Lifts are not activated by cinematics.</summary>
    public override bool ActsInKine => !IsLift;

    protected override void OnCreate()
    {
        isSmasher |= Object.Parent is { } parent ? parent.Tag == "Smasher" : IsNamedSmasher;
        m_originalMovingSpeed = movingSpeed;
        onMesh?.SetActive(false);
        if (movingPlatform && currentWaypoint.Exists())
            Target(currentWaypoint);
        audios = [.. Object.GetAll<AudioSource>()];
        killzone = Object.FindChild("KillZone");
        killzone2 = Object.FindChild("KillZone2");
        if (IsLift)
            liftButtonController = Object.FindChild("Button")?.Get<InterrupteurController>();
    }

    protected override void OnEnable()
    {
        lastStoppedPosition = Object.Position;
        MeasureLeg(previousWaypointPos != Vector3.Zero ? previousWaypointPos : Object.Position);
    }

    protected override void OnStart()
    {
        m_initialWaypoint ??= currentWaypoint;
        if (!activated)
            Enabled = false;
    }

    protected override void OnDisable() => activated = false;

    protected override void OnFrame()
    {
        currentVelocity = Vector3.Zero;
        movingSpeed = !activeDuringKine && PlayerControl.Instance is { IsWatching: true } ? 0 : m_originalMovingSpeed;
        if (movingPlatform && activated && currentWaypoint.Exists())
        {
            if (timerBeforeNextWaypoint > 0)
            {
                WaitHere();
            }
            else
            {
                timerBeforeNextWaypoint = 0;
                if (GetRemainingDistance() > Near)
                    MoveOn(currentWaypoint.Position);
                else
                    Arrive();
            }
        }
        if (Rider is { } player)
            player.ride.Velocity = currentlyMoving ? currentVelocity : Vector3.Zero;
    }

    protected override bool ActsByRecord => true;

    /// <summary>Starts or stops it.</summary>
    public override void Activate()
    {
        MeasureLeg(Object.Position);
        Object.SetActive(true);
        lastStoppedPosition = Object.Position;
        if (waypointScriptBeforeChange.Exists())
        {
            SetPart(waypointScriptBeforeChange.disableOnLeave, false);
            SetPart(waypointScriptBeforeChange.enableOnReach, false);
            SetPart(waypointScriptBeforeChange.enableWhileMoving, false);
            SetPart(waypointScriptBeforeChange.disableWhileMoving, false);
        }
        if (activated)
        {
            Deactivate();
        }
        else
        {
            Run();
            onActivate.Fire();
        }
        if (playMoveSound && audios.Length > 0)
            audios[0].Play(moveSound);
        ReportToKine();
    }

    /// <summary>Stops it. If it stands, it starts, without the start event.</summary>
    public override void Deactivate()
    {
        Object.SetActive(true);
        lastStoppedPosition = Object.Position;
        if (!activated)
        {
            Run();
            return;
        }
        SetPart(currentWaypointScript?.enableWhileMoving, false);
        SetPart(currentWaypointScript?.disableWhileMoving, false);
        if (autoKillZoneEnabling)
        {
            SetPart(killzone, false);
            SetPart(killzone2, false);
        }
        var wasMoving = currentlyMoving;
        Stop();
        onDeactivate.Fire();
        if (!wasMoving || !revertIfMoving)
            return;
        currentWaypointIndex = currentWaypointIndex == 0 ? 1 : 0;
        SetCurrentWaypointFromIndex();
        Activate();
    }

    /// <summary>Toggles, whatever the switch's state.</summary>
    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (activated)
            Deactivate();
        else
            Activate();
        if (IsLift)
            by.WaitForLift();
    }

    public void ActivateIfNotActivated()
    {
        if (activated)
            return;
        currentWaypointActiveTime = 0;
        Activate();
    }

    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn))
            Activate();
    }

    /// <summary>Ignores the collision with the dead player, who would block it.</summary>
    public void HasKilledPlayer()
    {
        if (platformCollider.Exists())
            platformCollider.Enabled = false;
    }

    /// <summary>In metres a second.</summary>
    internal Vector3 Speed => currentVelocity == Vector3.Zero
        ? Vector3.Zero
        : Vector3.Normalize(currentVelocity) * rawUnitsPerSecond * accelerationMultiplier;

    public float GetSpeedRunModeMultiplier() => OptionsController.speedRunMode ? speedrunModeMultiplier : 1;

    private void Run()
    {
        Enabled = activated = true;
        SetOnMaterials();
    }

    private void Stop()
    {
        ReleaseRider();
        currentWaypointActiveTime = late = 0;
        currentVelocity = Vector3.Zero;
        Enabled = currentlyMoving = activated = false;
        SetOffMaterials();
    }

    private static void SetPart(SceneObject? part, bool state)
    {
        if (part.Exists())
            part.SetActive(state);
    }
}
