namespace Velorn.Game.Gadgets;

/// <summary>
/// A jet of fire, with a zone that hurts. It burns while it is on, or comes and goes; then it hisses before each new burst.
/// </summary>
public sealed partial class FlameTrapController : KineEventTarget
{
    /// <summary>Seconds for which it hisses first.</summary>
    private const float WarnSeconds = 0.7f;

    private bool isSetUp;

    /// <summary>The next burst is the first since it was switched on.</summary>
    private bool firstActivation = true;

    /// <summary>How it stands whenever its object comes on.</summary>
    public bool m_stateAtStart;

    public bool m_isOn = true;

    /// <summary>It burns now.</summary>
    public bool m_tempOn;

    /// <summary>Does not come and go by itself.</summary>
    public bool constant = true;
    public float onDuration = 4;
    public float offDuration = 2;

    /// <summary>The first burst lasts so much longer.</summary>
    public float firstOnAddition;

    /// <summary>The volume in which the player works it. It may go for good once it is on.</summary>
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

    /// <summary>One that waits out of sight comes as it starts; the others change over.</summary>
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

    public bool IsOn() => m_isOn;

    public bool HasOnMaterials() => m_isOn;

    public bool IsTempOn() => m_tempOn;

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
