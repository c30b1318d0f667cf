using System.Globalization;

namespace Velorn.Game.Devices;

/// <summary>A countdown with a display. At the end it activates its targets and makes its switch usable again.</summary>
public sealed partial class TimerScript : KineEventTarget
{
    /// <summary>Its duration in seconds.</summary>
    public float delayTime;

    /// <summary>The seconds left.</summary>
    public float currentTime;
    public bool activated;
    public SceneObject[] objectsToActivate = [];

    /// <summary>The switch to make usable at the end.</summary>
    public SceneObject? reactivate;

    public Label? text;
    public AudioSource? m_audioSource;
    public AudioClip? m_startSound;
    public AudioClip? m_tickSound;
    public AudioClip? m_endSound;
    public EventList onStartTimer = new();
    public EventList onTimeOut = new();

    protected override void OnStart()
    {
        Enabled = activated = false;
        text ??= Object.FindChild("Screen/Content/Label/Label")?.Get<Label>();
        m_audioSource ??= Get<AudioSource>();
        SetTextToZero();
        currentTime = delayTime;
    }

    public override void Activate()
    {
        if (activated)
            Deactivate();
        else
            StartCounting();
        ReportToKine();
    }

    /// <summary>Always stops it.</summary>
    public override void Deactivate()
    {
        activated = false;
        CancelAllCalls();
        ShowTime(0);
    }

    /// <summary>Restarts or stops it, whatever the switch's state.</summary>
    public override void DriveBySwitch(InterrupteurController by, bool on) => Activate();

    public void ActivateObjectsNow()
    {
        StuckWatch.PlayerFailed();
        onTimeOut.Fire();
        activated = false;
        CancelAllCalls();
        UpdateCounter();
        currentTime = delayTime;
        foreach (var one in objectsToActivate)
        {
            if (one.Exists())
                one.Send(nameof(Activate));
        }
        if (reactivate.Exists() && reactivate.Get<InterrupteurController>() is { } starter)
        {
            starter.SetCanBeUsed(true);
            starter.SetOffMaterials();
            starter.InverseActiveState();
        }
        m_audioSource?.Play(m_endSound);
    }

    public void UpdateCounter()
    {
        currentTime = MathF.Max(currentTime - 1, 0);
        RefreshLabel();
        m_audioSource?.Play(m_tickSound);
    }

    public void RefreshLabel() => ShowTime(currentTime);

    public void SetTextToZero()
    {
        currentTime = 0;
        RefreshLabel();
    }

    private void StartCounting()
    {
        activated = true;
        currentTime = delayTime;
        RefreshLabel();
        if (delayTime > 0)
        {
            CallLater(nameof(ActivateObjectsNow), delayTime);
            CallRepeatedly(nameof(UpdateCounter), 1, 1);
        }
        m_audioSource?.Play(m_startSound);
        onStartTimer.Fire();
    }

    private void ShowTime(float seconds)
    {
        if (text.Exists())
            text.Text = seconds.ToString(CultureInfo.InvariantCulture);
    }
}
