namespace Velorn.Game.Devices;

/// <summary>
/// A laser beam that hurts, or, as a mine, a turning arm of light whose kill zone is the danger. It shines along its z
/// axis. Off, its object is asleep; switching it on wakes it.
/// </summary>
public sealed partial class Laser_H_Controller : KineEventTarget, IRemembersStart
{
    /// <summary>How far a beam reaches; one that meets nothing is drawn longer.</summary>
    private const float Reach = 200, DrawnReach = 300;

    /// <summary>A beam that has met nothing for so long is switched off.</summary>
    private const float IdleSeconds = 5;

    private LineRenderer? line;

    public bool activated;

    /// <summary>Its beam does no harm; its kill zone does.</summary>
    public bool isMine;

    public EventList onActivate = new();
    public EventList onDeactivate = new();

    protected override void OnCreate() => line = Get<LineRenderer>();

    protected override void OnStart()
    {
        FindKillZone();
        canHit = true;
        SetPlayerBlockers();
        // The end of the beam lives in the world, wherever the laser goes.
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
        if (!tempOff)
            CastBeam();
        if (!constant)
            CountPhase();
    }

    protected override void OnLateFrame()
    {
        if (activated && !tempOff)
            DrawBeam();
    }

    protected override void OnDisable()
    {
        CancelCalls(nameof(InactivityTimeout));
        HideImpact();
        activated = false;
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

    /// <summary>Nothing has come into the beam for a while.</summary>
    private void InactivityTimeout()
    {
        HideImpact();
        Object.SetActive(false);
    }
}
