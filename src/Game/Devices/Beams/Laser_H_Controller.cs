namespace Velorn.Game.Devices;

/// <summary>
/// A laser: either a beam that damages, or a mine, whose rotating beam is harmless but has a kill zone. The beam points along the z
/// axis. While it is off, its object is inactive.
/// </summary>
public sealed partial class Laser_H_Controller : KineEventTarget, IRemembersStart
{
    /// <summary>The beam's range, and the length that is drawn when it hits nothing.</summary>
    private const float Reach = 200, DrawnReach = 300;

    /// <summary>After this time without a hit, the beam is hidden.</summary>
    private const float IdleSeconds = 5;

    private LineRenderer? line;

    public bool activated;

    /// <summary>The kill zone does the damage instead of the beam.</summary>
    public bool isMine;

    public EventList onActivate = new();
    public EventList onDeactivate = new();

    protected override void OnCreate() => line = Get<LineRenderer>();

    protected override void OnStart()
    {
        FindKillZone();
        canHit = true;
        SetPlayerBlockers();
        // Detached, because the impact has a world position.
        m_currentLaserImpact?.SetParent(null);
        if (!activated)
        {
            ShowLine(false);
            ShowLook(false);
            m_currentLaserImpact?.SetActive(false);
            Enabled = false;
            Object.SetActive(false);
            return;
        }
        ShowLine(true);
        ShowLook(true);
        SetKillZone(true);
        PlayHum();
        if (!cycleHasBegun)
            BeginCycle();
        Spin(true);
    }

    protected override void OnFrame()
    {
        if (!activated)
            return;
        if (movingLaser)
            FollowPath();
        if (throwsBack)
            NoteSideOfPlayer();
        if (!tempOff && !isCastTogether)
        {
            Aim();
            OnBatchedRayCastReceived(CastRay());
        }
        if (!constant)
            CountPhase();
        StepApproach();
    }

    protected override void OnLateFrame()
    {
        if (activated && (!tempOff || warns))
            DrawBeam();
    }

    protected override void OnDisable()
    {
        CancelCalls(nameof(InactivityTimeout));
        HideImpact();
        activated = false;
        m_approach?.SetActive(false);
        ShowWarning(false);
        ShowLine(false);
    }

    protected override void OnDestroy()
    {
        if (m_currentLaserImpact.Exists())
            m_currentLaserImpact.Destroy();
    }

    public void SwitchOn()
    {
        if (!activated)
            Activate();
    }

    public void SwitchOff()
    {
        if (activated)
            Deactivate();
    }

    public override void Activate()
    {
        if (activated)
            TurnOff();
        else
            TurnOn();
        ReportToKine();
    }

    public override void Deactivate()
    {
        if (activated)
            TurnOff();
        else
            Activate();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (activated)
            Deactivate();
        else
            Activate();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        Activate();
        return !movingLaser && constant || !activated;
    }

    public void FirstInitAfterLevelLoad() => ShowLook(activated);

    private void TurnOn()
    {
        CancelCalls(nameof(InactivityTimeout));
        Object.SetActive(true);
        activated = true;
        ForgetContact();
        ShowLine(true);
        PlayOnSound();
        FindKillZone();
        SetKillZone(true);
        Enabled = true;
        ShowLook(true);
        BeginCycle();
        Spin(true);
        onActivate.Fire();
    }

    private void TurnOff()
    {
        SetKillZone(false);
        PlayOffSound();
        ShowLook(false);
        EndCycle();
        Spin(false);
        ForgetContact();
        Enabled = false;
        activated = false;
        onDeactivate.Fire();
    }

    /// <summary>Nothing has been hit for a while.</summary>
    private void InactivityTimeout()
    {
        HideImpact();
        Object.SetActive(false);
    }
}
