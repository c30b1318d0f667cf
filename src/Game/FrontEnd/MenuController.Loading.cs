namespace Velorn.Game.FrontEnd;

/// <summary>Changes of scene, and the overlay that asks to wait.</summary>
public sealed partial class MenuController
{
    private const int MenuScene = 1;

    /// <summary>While it is up, nothing passes to the interface.</summary>
    public static bool PleaseWaitDisplayed;

    private static SceneLoad? levelLoad;

    public static bool HasAsyncLevelLoadingInProcess => levelLoad is { IsDone: false, IsDropped: false };

    public void AsynchronousLoad(int buildIndex)
    {
        if (buildIndex < World.Scenes.All.Count)
        {
            levelLoad = World.Scenes.LoadInBackground(buildIndex);
            return;
        }
        Log.Warn($"Scene {buildIndex} is not part of this edition");
        ReturnToMainMenu();
    }

    public void CancelAnyNextLevelLoading()
    {
        levelLoad?.Drop();
        levelLoad = null;
    }

    /// <summary>What is done whenever a scene has come up; also called when its data was replaced under it.</summary>
    public void OnLevelFinishedLoading(SceneEntry scene)
    {
        if (scene.Index != MenuScene)
            return;
        returningToMainMenu = false;
        HardDisableAllPages();
    }

    public void ReturnToMainMenu()
    {
        returningToMainMenu = true;
        Controls.Instance?.SaveAnalyticsValues();
        ResumeGame();
        World.Scenes.Load(MenuScene);
    }

    public void ShowPleaseWait(string key, bool instant) => PleaseWaitDisplayed = true;

    public void HidePleaseWait(float delay) => PleaseWaitDisplayed = false;
}
