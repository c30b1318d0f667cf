namespace Velorn.Game.Devices;

/// <summary>
/// A platform, lift or press on its way from one node of its path to the next. It carries whoever stands on it. While it
/// is stopped its step does not run.
/// </summary>
public sealed partial class MovingPlatformController : KineEventTarget
{
    /// <summary>This near counts as there.</summary>
    private const float Near = 0.01f;

    /// <summary>Travels at all.</summary>
    public bool movingPlatform = true;

    /// <summary>Runs: it moves, or waits to move on.</summary>
    public bool activated;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;
    public float speedrunModeMultiplier = 1;

    /// <summary>Goes on while the player watches a cinematic.</summary>
    public bool activeDuringKine = true;

    /// <summary>Stopped on its way it turns back. For paths of two nodes.</summary>
    public bool revertIfMoving;

    /// <summary>A press. Also known by its name or its parent's tag.</summary>
    public bool isSmasher;

    /// <summary>Switches the volumes that kill below and above it by itself.</summary>
    public bool autoKillZoneEnabling = true;

    /// <summary>What one stands on.</summary>
    public Collider? platformCollider;

    /// <summary>Runs it while all these pressure plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];

    public EventList onActivate = new();
    public EventList onDeactivate = new();

    /// <summary>How much of its rise a jump takes along, and the most of it in metres a second; below 0: no limit.</summary>
    public float verticalBoostMultiplier = 1;
    public float maxVerticalJumpPositiveBoost = -1;

    /// <summary>How far it went in this frame; zero when standing.</summary>
    public Vector3 currentVelocity;
    public bool currentlyMoving;

    /// <summary>The speed with the factors of the path node and of speed-run mode.</summary>
    public float rawUnitsPerSecond;
    public float accelerationMultiplier = 1;

    private float m_originalMovingSpeed;
    private bool allBlocSwitchesOn;
    private InterrupteurController? liftButtonController;
    private SceneObject? killzone, killzone2;

    private bool IsLift => Object.Tag == "Lift";

    private static bool IsPlayerWatching => Controls.Instance is { inKinematic: true } or { inCameraTransition: true };

    private bool IsNamedSmasher => Object.Name.Contains("Smasher");

    /// <summary>Lifts come when they are called, not for a cinematic.</summary>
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
        movingSpeed = !activeDuringKine && IsPlayerWatching ? 0 : m_originalMovingSpeed;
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
            player.CurrentPlatformVelocity = currentlyMoving ? currentVelocity : Vector3.Zero;
    }

    /// <summary>Sets it going, or stops it.</summary>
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

    /// <summary>Stops it; one that stands is set going, without its start event.</summary>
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

    /// <summary>A running one is stopped, a standing one set going, whichever way the switch went.</summary>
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

    public void DeactivateIfActivated()
    {
        if (activated)
            Deactivate();
    }

    /// <summary>Stops where it is; nothing hears of it.</summary>
    public void ForceStop()
    {
        MeasureLeg(Object.Position);
        lastStoppedPosition = Object.Position;
        Stop();
    }

    public void ForceResume()
    {
        if (activated)
            return;
        lastStoppedPosition = Object.Position;
        MeasureLeg(Object.Position);
        Run();
    }

    public void AllowInCutscenes() => activeDuringKine = true;

    public void DisallowInCutscenes() => activeDuringKine = false;

    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn))
            Activate();
    }

    /// <summary>What it crushed must not hold it up.</summary>
    public void HasKilledPlayer()
    {
        if (platformCollider.Exists())
            platformCollider.Enabled = false;
    }

    public Vector3 GetVelocity() => currentVelocity;

    /// <summary>The same in metres a second.</summary>
    internal Vector3 Speed => currentVelocity == Vector3.Zero
        ? Vector3.Zero
        : Vector3.Normalize(currentVelocity) * rawUnitsPerSecond * accelerationMultiplier;

    public float GetRawUnitsPerSecond() => rawUnitsPerSecond;

    public float GetAccelerationMultiplier() => accelerationMultiplier;

    public float GetSpeedRunModeMultiplier() => OptionsController.speedRunMode ? speedrunModeMultiplier : 1;

    public bool GetKillZoneState() => killzone is { Active: true };

    private void Run()
    {
        Enabled = activated = true;
        SetOnMaterials();
    }

    private void Stop()
    {
        ReleaseRider();
        currentWaypointActiveTime = 0;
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
