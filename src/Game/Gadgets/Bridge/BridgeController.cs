namespace Velorn.Game.Gadgets;

/// <summary>
/// A bridge that extends and retracts. Activated while it is moving, it reverses. Bridges of
/// light also move what stands on them.
/// </summary>
public sealed partial class BridgeController : KineEventTarget
{
    private const string Deploying = "BridgeDeploy", Retracting = "BridgeRetract";

    /// <summary>To set a state without the animation, the clip starts this many seconds before its end.</summary>
    private const float LastMoment = 0.01f;

    public bool isLightBridge;
    public MovePlayer? movePlayerComp;
    public bool deployed;

    /// <summary>Applies its state and fires its events when it is enabled.</summary>
    public bool playNecessaryAtStart = true;

    /// <summary>Without an animation.</summary>
    public bool instantAtStart;

    /// <summary>Null for the one on its own object.</summary>
    public ClipPlayer? m_animationComp;

    /// <summary>Animates the light's flow.</summary>
    public ClipPlayer? m_lightBridgeComp;

    public EventList onDeploy = new();
    public EventList onRetract = new();

    protected override void OnEnable()
    {
        if (!playNecessaryAtStart || Wake() is not { } player)
            return;
        player.Stop();
        (deployed ? onDeploy : onRetract).Fire();
        Play(player, StateClip, instantAtStart ? player[StateClip]!.Length - LastMoment : 0);
        if (deployed)
            ShowFlow();
    }

    public override void Activate()
    {
        if (deployed)
            Retract();
        else
            Deploy();
        ReportToKine();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (on)
            Object.SetActive(true);
        Activate();
    }

    protected override bool ActsByRecord => true;

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        volume?.SetActive(false);
        return base.DriveByRecord(volume, isDelayed);
    }

    public void Deploy()
    {
        if (deployed)
            return;
        Change(to: true);
        onDeploy.Fire();
        ShowFlow();
    }

    public void Retract()
    {
        if (!deployed)
            return;
        Change(to: false);
        onRetract.Fire();
        if (isLightBridge)
            movePlayerComp?.UpdateSpeedOfActiveObjects(true);
    }

    /// <summary>Animated only while visible, once it has stopped.</summary>
    public void Sleep()
    {
        if (Object.ActiveInHierarchy && m_animationComp != null)
            m_animationComp.Culling = ClipCulling.WhileVisible;
    }

    private string StateClip => deployed ? Deploying : Retracting;

    private void Change(bool to)
    {
        Enabled = true;
        var opposite = StateClip;
        deployed = to;
        if (Wake() is not { } player)
            return;
        // Reverses at the corresponding time of the other clip.
        var start = player.IsPlayingClip(opposite) ? (1 - player[opposite]!.NormalisedTime) * player[StateClip]!.Length : 0;
        player.Stop();
        Play(player, StateClip, start);
    }

    private ClipPlayer? Wake()
    {
        m_animationComp ??= Get<ClipPlayer>();
        CancelCalls(nameof(Sleep));
        if (m_animationComp == null)
            return null;
        (m_animationComp.Culling, m_animationComp.Enabled) = (ClipCulling.Always, true);
        return m_animationComp;
    }

    private void Play(ClipPlayer player, string clip, float from)
    {
        var state = player[clip]!;
        state.Time = from;
        player.Play(clip);
        CallLater(nameof(Sleep), state.Length - from + 0.05f);
    }

    private void ShowFlow()
    {
        if (isLightBridge && movePlayerComp != null)
            SetFlow(movePlayerComp.moveSpeed != Vector3.Zero);
    }

    private void SetFlow(bool flows)
    {
        if (flows)
            m_lightBridgeComp?.Play();
        else
            m_lightBridgeComp?.Stop();
    }
}
