namespace Velorn.Game.FrontEnd;

/// <summary>Changes of scene, and the overlay that asks to wait.</summary>
public sealed partial class MenuController
{
    /// <summary>While it is up, nothing passes to the interface.</summary>
    public static bool PleaseWaitDisplayed;

    private static SceneLoad? levelLoad;

    public static bool HasAsyncLevelLoadingInProcess => levelLoad is { IsDone: false, IsDropped: false };

    public void AsynchronousLoad(int buildIndex)
    {
        if (World.Scenes.Has(buildIndex))
        {
            InGameUIManager.Instance.PrepareForNextLevel();
            InGameUIManager.Instance.DeleteSoulEffectsObject();
            levelLoad = World.Scenes.LoadInBackground(buildIndex);
            return;
        }
        Log.Warn($"Scene {buildIndex} is not part of this edition");
        ReturnToMainMenu();
    }

    /// <summary>Calls off the change to the next chapter: the player stays where he was before he reached the end.</summary>
    public void CancelAnyNextLevelLoading()
    {
        if (Controls.Instance is not { } player)
            return;
        player.CancelCalls(nameof(player.NextLevel));
        if (!Controls.isLoadingNextChapter)
            return;
        VelornSave.SaveKey("Last_Checkpoint", player.lastCheckpointBeforeReachEndTrigger, true);
        VelornSave.SaveKey("Current_Level", player.currentLevelBeforeReachEndTrigger, true);
        if (player.currentLevelBeforeReachEndTrigger == 1 && player.lastCheckpointBeforeReachEndTrigger is "" or "Start")
            VelornSave.SaveKey("Has_Gun", "No", true);
        Controls.isLoadingNextChapter = false;
    }

    /// <summary>What is done whenever a scene has come up; also called when its data was replaced under it.</summary>
    public void OnLevelFinishedLoading(SceneEntry scene)
    {
        InGameUIManager.Instance.FadeInFromBlack();
        if (scene.Index != (int)GameScene.Menu)
            return;
        HotChapterLoad = returningToMainMenu = false;
        InGameUIManager.Instance.Init();
        LoadSoundValueFromSave();
        MusicManager.Instance.Init();
        HardDisableAllPages();
    }

    public void ReturnToMainMenu()
    {
        returningToMainMenu = true;
        MusicManager.Instance.PlayMenuMusic(1);
        Controls.CancelAllFades();
        InGameUIManager.Instance.PrepareForQuickLoad(false);
        InGameUIManager.Instance.DeleteSoulEffectsObject();
        Controls.currentRespawnDialogNumber = 1;
        Controls.musicTimeAtDeath = 0;
        if (Controls.Instance is { } player)
        {
            player.SaveAnalyticsValues();
            player.DisableAllDebugFeatures();
        }
        ResumeGame();
        World.Scenes.Load(GameScene.Menu);
    }

    public void ShowPleaseWait(string key, bool instant) => PleaseWaitDisplayed = true;

    public void HidePleaseWait(float delay) => PleaseWaitDisplayed = false;
}
