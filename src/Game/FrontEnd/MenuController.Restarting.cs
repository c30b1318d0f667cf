namespace Velorn.Game.FrontEnd;

/// <summary>From the pause back to the last checkpoint, or to the beginning of the level. Both ask first.</summary>
public sealed partial class MenuController
{
    public void RestartCurrentLevelRequest()
    {
        if (IsInPauseMenu())
            Ask("RestartCurrentLevel", RestartCurrentLevelConfirmed, context: UIContext.RESTART_LEVEL_POPUP);
    }

    public void LoadLastCheckpointRequest()
    {
        if (IsInPauseMenu())
            Ask("ReloadLastCheckpoint", ReloadLastCheckpointConfirmed, context: UIContext.LAST_CHECKPOINT_POPUP);
    }

    private void RestartCurrentLevelConfirmed()
    {
        LeaveRunningLevel();
        Controls.ForgetVisit();
        isRequestingNewGamePlus = GameProgress.IsNewGamePlus.Value;
        VelornSave.shouldLoadLatestQuickSave = VelornSave.shouldLoadLastCheckpointQuickSave = false;
        // An event is one long round: it goes on from where the player came through last.
        var isEvent = World.Scenes.Active().IsSeasonal;
        SwitchToUIContext(UIContext.LOADING, hidePrevious: true, isEvent ? LoadLastCheckpointNow : RestartCurrentLevelNow);
    }

    private void RestartCurrentLevelNow()
    {
        if (World.Scenes.Active().BeginsStory)
        {
            GameProgress.WasAssisted.Forget();
            m_isLaunchingNewGame = true;
        }
        Controls.Instance?.ReloadLevel();
    }

    private void ReloadLastCheckpointConfirmed()
    {
        LeaveRunningLevel();
        SwitchToUIContext(UIContext.LOADING, hidePrevious: true, LoadLastCheckpointNow);
    }

    private static void LoadLastCheckpointNow() => Controls.Instance?.ReloadLevelWithLastCheckPoint();

    /// <summary>What runs in the level must neither be seen nor act while it is loaded anew.</summary>
    private void LeaveRunningLevel()
    {
        CancelAnyNextLevelLoading();
        InGameUIManager.Instance.HideRespawnHint();
        Controls.CancelAllFades();
        if (Controls.Instance is not { } player)
            return;
        player.m_audioSourceAdditional1?.Stop();
        player.DisableAllDebugFeatures();
        if (player.HasAsyncLevelOperationRunning())
            player.StopAllDelayedTriggerRoutines();
    }

    /// <summary>Calls off the change to the next chapter: the player stays where he was before he reached the end.</summary>
    public void CancelAnyNextLevelLoading()
    {
        if (Controls.Instance is not { } player)
            return;
        player.CancelCalls(nameof(player.NextLevel));
        if (!Controls.isLoadingNextChapter)
            return;
        Controls.isLoadingNextChapter = false;
        // The end of another level has changed nothing of the story.
        if (!player.IsInStory)
            return;
        GameProgress.Checkpoint.Value = player.lastCheckpointBeforeReachEndTrigger;
        GameProgress.Level.Value = player.currentLevelBeforeReachEndTrigger;
    }
}
