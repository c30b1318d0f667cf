namespace Velorn.Game.Hud;

/// <summary>What shows during a pause and after a death.</summary>
public sealed partial class InGameUIManager
{
    private const float DelayBeforeResuming = 0.3f;

    public SceneObject? m_pauseButton;

    public bool IsInPauseMode { get; private set; }

    public bool RespawnHintDisplayed { get; private set; }

    public void EnterPauseMode(bool state) => IsInPauseMode = state;

    public void OnPauseGame()
    {
        CancelCalls(nameof(ExitPauseModeNow));
        EnterPauseMode(true);
    }

    public void OnResumeGame() => CallLater(nameof(ExitPauseModeNow), DelayBeforeResuming);

    public void PausePressed() { }

    public void OnControllerConnected() { }

    public void OnControllerDisconnected() { }

    public void ShowRespawnHint() => RespawnHintDisplayed = true;

    public void HideRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        RespawnHintDisplayed = false;
    }

    private void ExitPauseModeNow() => EnterPauseMode(false);
}
