namespace Velorn.Game.Hud;

/// <summary>
/// While the game is paused, the player lies dead or a level is loaded anew, nothing of the HUD shows, but all
/// of it stays as it is and comes back unchanged.
/// </summary>
public sealed partial class InGameUIManager
{
    private const float DelayBeforeResuming = 0.3f;

    /// <summary>What is put out of sight. Each element adds its panel when it is built.</summary>
    internal readonly List<Panel> panelsInPlay = [];

    public bool IsInPauseMode { get; private set; }

    public void OnPauseGame()
    {
        CancelCalls(nameof(ExitPauseModeNow));
        // Its key does nothing under the menu.
        HideRespawnHint();
        EnterPauseMode(true);
    }

    public void OnResumeGame()
    {
        SetInGameShootVirtualButtonState(true);
        RefreshGlyphs();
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
        else if (Controls.Instance is { } player && player.IsAlive())
        {
            ShowInPlay(true);
            player.ShowPauseButton(true);
            ShowMobileControls(true);
            ShowJumpHelp(true, Controls.IsInHalloweenEvent() || Controls.IsInXmasEvent());
        }
        fullFadesVisible = !_newState;
        SetWidgetFadesVisible(!_newState);
        GUIController.Instance?.fadesVisible = !_newState;
        Object.FindChild("Camera/Panel/SoulEffects")?.Get<Panel>()?.Enabled = !_newState;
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
        ShowStats(0.1f, 5, false);
    }
}
