namespace Velorn.Game.Devices;

/// <summary>A jet of fire with a damage zone. It burns constantly or in bursts, each announced by a hiss.</summary>
public sealed partial class FlameTrapController : KineEventTarget
{
    /// <summary>Seconds of hissing before a burst.</summary>
    private const float WarnSeconds = 0.7f;

    private bool isSetUp;

    /// <summary>No burst since it was switched on.</summary>
    private bool firstActivation = true;

    /// <summary>Its state when it is enabled.</summary>
    public bool m_stateAtStart;

    public bool m_isOn = true;

    /// <summary>It is burning now.</summary>
    public bool m_tempOn;

    /// <summary>Burns constantly while it is on.</summary>
    public bool constant = true;
    public float onDuration = 4;
    public float offDuration = 2;

    /// <summary>Extends the first burst, in seconds.</summary>
    public float firstOnAddition;

    /// <summary>The volume with which the player triggers it. May be disabled for good afterwards.</summary>
    public BoxCollider? activationTrigger;
    public bool noDeactivation;

    protected override void OnEnable()
    {
        SetUp();
        (m_isOn, firstActivation) = (!m_stateAtStart, true);
        SetState(m_stateAtStart);
    }

    protected override void OnDisable() => CancelPhases();

    protected override void OnFrame()
    {
        if (useDOTScaling && m_isOn && (m_tempOn || !constant))
            GrowZone();
    }

    public override void Activate()
    {
        SetState(!m_isOn);
        ReportToKine();
    }

    /// <summary>Inactive ones are enabled, others toggle.</summary>
    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (Object.Active)
            Activate();
        else
            Object.SetActive(true);
    }

    public override void OnVolumeEntered() => TurnOn();

    public override void OnVolumeLeft()
    {
        if (Object.Name.Contains("Flame"))
            TurnOff();
    }

    public void SetState(bool _newState)
    {
        if (_newState)
            TurnOn();
        else
            TurnOff();
    }

    public void TurnOn()
    {
        if (m_isOn)
            return;
        m_isOn = true;
        if (noDeactivation && activationTrigger != null)
            activationTrigger.Enabled = false;
        Burn();
        if (dotActvationDelay > 0)
            CallLater(nameof(EnableDOTNow), dotActvationDelay);
        else
            EnableDOTNow();
        if (constant)
            return;
        CallLater(nameof(TempOff), onDuration + (firstActivation ? firstOnAddition : 0));
        firstActivation = false;
    }

    public void TurnOff()
    {
        if (!m_isOn)
            return;
        m_isOn = false;
        firstActivation = true;
        GoOut();
    }

    public void TempOff()
    {
        if (!m_isOn || !m_tempOn)
            return;
        GoOut();
        CallLater(nameof(Warn), MathF.Max(0, offDuration - WarnSeconds));
        CallLater(nameof(TempOn), offDuration);
    }

    public void TempOn()
    {
        if (!m_isOn || m_tempOn)
            return;
        Burn();
        EnableDOTNow();
        CallLater(nameof(TempOff), onDuration);
    }

    private void Burn()
    {
        CancelPhases();
        m_tempOn = true;
        timeSinceTurnOn = 0;
        if (useDOTScaling && dot != null)
            dot.Object.LocalScale = new Vector3(1, 1, 0);
        particles?.Play();
        ShowBurning(true);
    }

    private void GoOut()
    {
        CancelPhases();
        m_tempOn = false;
        timeSinceTurnOn = 0;
        particles?.Stop();
        dot?.Object.SetActive(false);
        ShowBurning(false);
    }

    private void CancelPhases()
    {
        foreach (var phase in (ReadOnlySpan<string>)[nameof(TempOff), nameof(TempOn), nameof(Warn), nameof(EnableDOTNow)])
            CancelCalls(phase);
    }
}
