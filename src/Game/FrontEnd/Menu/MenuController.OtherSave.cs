namespace Velorn.Game.FrontEnd;

/// <summary>Called when the save was replaced, by another player's for example: reloads the menu, or leaves the level.</summary>
public sealed partial class MenuController
{
    public void RestartWithOtherSave()
    {
        if (!World.Scenes.IsIn(GameScene.Menu))
            return;
        Log.Info("Replaced saved game data, reloading main menu level...");
        if (!m_comingFromGame && (m_uiContext != UIContext.MAIN_MENU || pages.IsSwitching))
            HardDisableAllPages();
        OnLevelFinishedLoading(World.Scenes.Active);
        if (PleaseWaitDisplayed)
            HidePleaseWait(2);
    }

    /// <summary>A page of the main menu stands still, and nothing is asked: a notice would be seen.</summary>
    public bool IsAtRest => m_gameState == GameState.MAIN_MENU && !Session.IsLeaving && !pages.IsSwitching && !PleaseWaitDisplayed
        && pages.InFront is { Object.Active: true };

    public void TellSavingTrouble() => questions.Tell(new Question("SwitchProfiles_Title", "SavingTrouble") { Buttons = [ButtonController.Type.OK] });

    public void LeaveLevelOfOtherSave()
    {
        if (World.Scenes.Active.Index <= (int)GameScene.Menu || Controls.Instance == null)
            return;
        Log.Info("Changed happend in gameplay, returning to main menu now...");
        HardDisableAllPages();
        ReturnToMainMenu();
        if (PleaseWaitDisplayed)
            HidePleaseWait(3);
    }
}
