namespace Velorn.Game.Hud;

/// <summary>
/// Hides the HUD while the game is paused, the player is dead, or a level is loading. Its elements keep their state
/// and reappear unchanged.
/// </summary>
public sealed partial class InGameUIManager
{
    private const float DelayBeforeResuming = 0.3f;

    /// <summary>Seconds until the menu covers the picture.</summary>
    private const float MenuAppears = 0.3f;

    /// <summary>The panels to hide. Each element adds its own when it is built.</summary>
    internal readonly List<Panel> panelsInPlay = [];

    public bool IsInPauseMode { get; private set; }

    public void OnPauseGame()
    {
        CancelCalls(nameof(ExitPauseModeNow));
        // Its key does not work in the menu.
        HideRespawnHint();
        // It would cover the menu's questions.
        achievementCard.card.Disappear(0);
        EnterPauseMode(true);
        if (PlayerHealth.Instance is not { Lives: false })
            return;
        // The place of a death has gone dark, and would flash up before the menu is there.
        SetWidgetFadesVisible(true);
        StartRoutine(HideFadesBehindMenu());
    }

    private IEnumerator<Wait> HideFadesBehindMenu()
    {
        yield return Wait.RealSeconds(MenuAppears);
        if (PlayerControl.Instance is { IsPaused: true })
            SetWidgetFadesVisible(false);
    }

    public void OnResumeGame()
    {
        SetInGameShootVirtualButtonState(true);
        RefreshGlyphs();
        // The place of a death would flash up again while the menu goes.
        if (PlayerHealth.Instance is { Lives: false })
            SetWidgetFadesVisible(true);
        CancelCalls(nameof(ExitPauseModeNow));
        CallLater(nameof(ExitPauseModeNow), DelayBeforeResuming);
    }

    public void EnterPauseMode(bool _newState)
    {
        IsInPauseMode = _newState;
        if (_newState)
        {
            CancelShowStats();
            HideTimers(true);
            ShowInPlay(false);
        }
        else if (Controls.Instance is { } player && player.health.IsAlive)
        {
            ShowInPlay(true);
            player.buttons.ShowPause(true);
            ShowMobileControls(true);
            ShowJumpHelp(true, World.Scenes.Active().IsSeasonal);
        }
        fullFadesVisible = !_newState;
        SetWidgetFadesVisible(!_newState);
        GUIController.Instance?.fadesVisible = !_newState;
        SoulEffects.SetVisible(!_newState);
        if (!_newState)
            UpdateScreenshotMode();
    }

    private void ShowInPlay(bool state)
    {
        foreach (var panel in panelsInPlay)
            panel.Enabled = state;
    }

    private void ExitPauseModeNow()
    {
        EnterPauseMode(false);
        CancelShowStats();
        // The pause may also have ended because the player left the level.
        if (Controls.Instance != null)
            ShowStats(0.1f, 5, false);
    }
}
