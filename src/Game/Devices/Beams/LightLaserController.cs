namespace Velorn.Game.Devices;

/// <summary>
/// A harmless beam of light, reflected by mirrors. After resting on a receiver for a moment, it activates it. For its path see
/// LightLaserController.Way.cs.
/// </summary>
public sealed partial class LightLaserController : KineEventTarget
{
    /// <summary>The receiver that is being lit, and the one that was activated.</summary>
    private InterrupteurController? m_currentSwitchInActivation, m_currentlyActivatedSwitch;

    /// <summary>Seconds until the lit receiver is activated.</summary>
    private float m_wait;

    /// <summary>
    /// Seconds for which a mirror in the player's hands must keep the light on a receiver before that counts: he may want to put it down
    /// himself.
    /// </summary>
    private const float HoldTime = 2;
    private float held;

    private LineRenderer? line;

    public bool activated;
    public bool stateAtStart;

    /// <summary>Seconds that it must rest on a receiver.</summary>
    public float touchSwitchDelay = 1;

    /// <summary>
    /// The switches that rotate its mirrors. They are only usable while the beam is on and lights no receiver, so that a solved
    /// puzzle is not undone by accident.
    /// </summary>
    public List<InterrupteurController> makeUsableOnActivate = [];

    public AudioSource? m_audioSource;
    public AudioClip? laserSound;
    public Light? m_light;
    public SceneObject? particles;

    public EventList onTurnOn = new();
    public EventList onTurnOff = new();

    /// <summary>From 0 to 1 while the beam rests on a receiver that is not active yet.</summary>
    public float Waking(InterrupteurController receiver) =>
        m_currentSwitchInActivation == receiver && touchSwitchDelay > 0 ? 1 - Math.Clamp(m_wait / touchSwitchDelay, 0, 1) : 0;

    protected override void OnCreate()
    {
        line = Get<LineRenderer>();
        Show(false);
    }

    protected override void OnStart()
    {
        if (!activated)
            SetSwitchActivableState(false);
        if (stateAtStart)
            SwitchOn();
    }

    protected override void OnLateFrame()
    {
        if (activated)
            Light(Trace());
    }

    public override void Activate()
    {
        if (activated)
            SwitchOff();
        else
            SwitchOn();
        ReportToKine();
    }

    protected override bool ActsByRecord => true;

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        return base.DriveByRecord(volume, isDelayed);
    }

    /// <summary>Enables or disables the mirrors' switches.</summary>
    public void SetSwitchActivableState(bool newState)
    {
        foreach (var mirror in makeUsableOnActivate)
        {
            if (mirror.Exists())
                mirror.SetCanBeUsed(newState);
        }
    }

    private void SwitchOn()
    {
        activated = true;
        Show(true);
        if (m_audioSource is { IsPlaying: false })
            m_audioSource.Play(laserSound);
        SetSwitchActivableState(true);
        onTurnOn.Fire();
    }

    /// <summary>Activated receivers stay activated.</summary>
    private void SwitchOff()
    {
        activated = false;
        Show(false);
        m_audioSource?.Stop();
        onTurnOff.Fire();
    }

    private void Show(bool isOn)
    {
        if (line != null)
            line.Enabled = isOn;
        m_light?.Object.SetActive(isOn);
        if (particles.Exists())
            particles.SetActive(isOn);
        if (isOn)
            return;
        foreach (var end in (ReadOnlySpan<SceneObject?>)[impact, glowOnPlayer])
        {
            if (end.Exists())
                end.SetActive(false);
        }
    }

    private void Light(InterrupteurController? found)
    {
        if (m_currentlyActivatedSwitch != null && found != m_currentlyActivatedSwitch)
        {
            if (m_currentlyActivatedSwitch is { activated: true } && m_currentlyActivatedSwitch.Exists())
                m_currentlyActivatedSwitch.DeactivateSwitch();
            m_currentlyActivatedSwitch = null;
            SetSwitchActivableState(true);
        }
        if (m_currentSwitchInActivation != null && found != m_currentSwitchInActivation)
        {
            m_currentSwitchInActivation = null;
            SetSwitchActivableState(true);
        }
        if (m_currentSwitchInActivation == null && found is { activated: false, laserOnly: true, ignoreLaser: true })
        {
            (m_currentSwitchInActivation, m_wait, held) = (found, touchSwitchDelay, 0);
            SetSwitchActivableState(false);
        }
        if (m_currentSwitchInActivation == null || IsTurnedByHand && (held += Time.Delta) < HoldTime || (m_wait -= Time.Delta) > 0)
            return;
        (m_currentlyActivatedSwitch, m_currentSwitchInActivation) = (m_currentSwitchInActivation, null);
        if (!m_currentlyActivatedSwitch.activated)
            m_currentlyActivatedSwitch.ActivateSwitch();
    }
}
