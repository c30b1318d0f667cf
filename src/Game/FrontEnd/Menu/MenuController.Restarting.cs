namespace Velorn.Game.FrontEnd;

/// <summary>Restarting from the last checkpoint or the level's beginning. Both ask first.</summary>
public sealed partial class MenuController
{
    public void RestartCurrentLevelRequest()
    {
        if (!IsInPauseMenu())
            return;
        // A lost round is not left: there is nothing to ask.
        if (World.Scenes.Active().IsEvent && PlayerHealth.Instance is { Lives: false })
            RestartCurrentLevelConfirmed();
        else
            questions.Ask(World.Scenes.Active().IsEvent ? "RestartRound" : "RestartCurrentLevel", RestartCurrentLevelConfirmed, context: UIContext.RESTART_LEVEL_POPUP);
    }

    public void LoadLastCheckpointRequest()
    {
        if (IsInPauseMenu())
            questions.Ask("ReloadLastCheckpoint", ReloadLastCheckpointConfirmed, context: UIContext.LAST_CHECKPOINT_POPUP);
    }

    private void RestartCurrentLevelConfirmed()
    {
        LeaveRunningLevel();
        Controls.ForgetVisit();
        Session.KeepsUpgrades = GameProgress.IsNewGamePlus.Value;
        // Events restart from the last checkpoint.
        if (World.Scenes.Active().IsSeasonal)
            ReloadLastCheckpoint();
        else
            RestartCurrentLevel();
    }

    /// <summary>Without a question. Outside a level there is nothing to restart.</summary>
    public void RestartCurrentLevel()
    {
        if (Controls.Instance != null)
            pages.SwitchTo(UIContext.LOADING, RestartCurrentLevelNow);
    }

    /// <summary>The same, from the last checkpoint.</summary>
    public void ReloadLastCheckpoint()
    {
        if (Controls.Instance != null)
            pages.SwitchTo(UIContext.LOADING, LoadLastCheckpointNow);
    }

    private void RestartCurrentLevelNow()
    {
        if (World.Scenes.Active().BeginsStory)
        {
            GameProgress.WasAssisted.Forget();
            Session.IsNewGame = true;
        }
        Controls.Instance?.ReloadLevel();
    }

    private void ReloadLastCheckpointConfirmed()
    {
        LeaveRunningLevel();
        ReloadLastCheckpoint();
    }

    private static void LoadLastCheckpointNow() => Controls.Instance?.ReloadLevelWithLastCheckPoint();

    /// <summary>Hides and silences the running level while it is reloaded.</summary>
    private void LeaveRunningLevel()
    {
        CancelAnyNextLevelLoading();
        InGameUIManager.Instance.HideRespawnHint();
        ScreenFade.Clear();
        if (Controls.Instance is not { } player)
            return;
        player.health.Heartbeat?.Stop();
        player.DisableAllDebugFeatures();
        if (player.HasAsyncLevelOperationRunning())
            player.longLists.Stop();
    }

    /// <summary>Cancels the change to the next chapter, back to where the player was before the end.</summary>
    public void CancelAnyNextLevelLoading() => LevelEnd.Instance?.CallOff();
}
