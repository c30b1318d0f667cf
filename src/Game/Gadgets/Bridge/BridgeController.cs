namespace Velorn.Game.Gadgets;

/// <summary>
/// A bridge that reaches out and draws back. Called while it is on its way, it turns round where it is. A bridge of
/// light also carries along what stands on it.
/// </summary>
public sealed class BridgeController : KineEventTarget
{
    private const string Deploying = "BridgeDeploy", Retracting = "BridgeRetract";

    /// <summary>What is only shown, not played, starts so shortly before its end.</summary>
    private const float LastMoment = 0.01f;

    public bool isLightBridge;
    public MovePlayer? movePlayerComp;
    public bool deployed;

    /// <summary>Takes up its state whenever it is switched on, and tells of it.</summary>
    public bool playNecessaryAtStart = true;

    /// <summary>It does so at once, not by moving there.</summary>
    public bool instantAtStart;

    /// <summary>Moves it; the one on its own object if none is given.</summary>
    public ClipPlayer? m_animationComp;

    /// <summary>Shows how the light flows.</summary>
    public ClipPlayer? m_lightBridgeComp;

    public EventList onDeploy = new();
    public EventList onRetract = new();
    public LightLaserController?[] associatedLightLasers = [];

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

    public void ActivateLightLasers() => SwitchLightLasers(true);

    public void DeactivateLightLasers() => SwitchLightLasers(false);

    public Vector3 GetMovementSpeed() => isLightBridge && movePlayerComp != null ? movePlayerComp.moveSpeed : default;

    /// <summary>How fast the light carries, along the axis that it already runs on.</summary>
    public void SetMovementSpeed(float newSpeed)
    {
        if (movePlayerComp == null)
            return;
        movePlayerComp.moveSpeed = movePlayerComp.moveSpeed.Y != 0 ? new Vector3(0, newSpeed, 0)
            : movePlayerComp.useZ ? new Vector3(0, 0, newSpeed)
            : new Vector3(newSpeed, 0, 0);
        SetFlow(newSpeed != 0);
        movePlayerComp.UpdateSpeedOfActiveObjects(true);
    }

    /// <summary>What comes to rest is only worked out while it is seen.</summary>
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
        // As far from the end as it had come: it goes back from where it is.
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

    private void SwitchLightLasers(bool on)
    {
        foreach (var beam in associatedLightLasers)
        {
            if (!beam.Exists() || beam.activated == on)
                continue;
            if (on)
                beam.Activate();
            else
                beam.Deactivate();
        }
    }
}
