namespace Velorn.Game.Hud;

/// <summary>What shows during a pause and after a death.</summary>
public sealed partial class InGameUIManager
{
    private const float DelayBeforeResuming = 0.3f;

    public SceneObject? m_pauseButton;

    /// <summary>
    /// Everything that a pause takes out of sight, while its content, routines and fades go on. Each element adds its
    /// panel when it is built.
    /// </summary>
    [NotCopied] internal readonly List<Panel> panelsInPlay = [];

    public bool IsInPauseMode { get; private set; }

    public bool RespawnHintDisplayed { get; private set; }

    public void EnterPauseMode(bool state)
    {
        IsInPauseMode = state;
        foreach (var panel in panelsInPlay)
            panel.Enabled = !state;
        Controls.Instance?.ShowPauseButton(!state);
    }

    public void OnPauseGame()
    {
        CancelCalls(nameof(ExitPauseModeNow));
        EnterPauseMode(true);
    }

    public void OnResumeGame() => CallLater(nameof(ExitPauseModeNow), DelayBeforeResuming);

    public void PausePressed() => Controls.Instance?.PauseButtonPressed();

    public void OnControllerConnected() => Controls.Instance?.ShowPauseButton(true);

    public void OnControllerDisconnected() => Controls.Instance?.ShowPauseButton(true);

    public void ShowRespawnHint() => SetRespawnHint(true);

    public void HideRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        SetRespawnHint(false);
    }

    private void SetRespawnHint(bool state)
    {
        RespawnHintDisplayed = state;
        if (Controls.Instance is { } player)
            player.canRequestToRespawn = state;
    }

    private void ExitPauseModeNow() => EnterPauseMode(false);
}
