namespace Velorn.Game.FrontEnd;

/// <summary>Who plays: signing in and out, switching the player, and what happens when the save is another one.</summary>
public sealed partial class MenuController
{
    public static bool mobileSignInInProgress;

    /// <summary>Shown while somebody is signed in.</summary>
    public SceneObject? changeGPGProfileButton;

    public void LogOut()
    {
        AchievementsController.LogOut();
        if (!AchievementsController.service.IsSignedIn)
            ShowSignedIn(false);
    }

    /// <summary>Until the player signs in himself.</summary>
    private void SignOutForGood()
    {
        LogOut();
        if (AchievementsController.service.IsSignedIn)
            return;
        AchievementsController.WantsToStaySignedOut = true;
        pages.Of<OptionsPage>().Show();
    }

    public void MobileSignInInProgress()
    {
        ShowSignedIn(true);
        mobileSignInInProgress = true;
    }

    public void OnSigningIn()
    {
        MobileSignInInProgress();
        ShowPleaseWait("SyncingSave", false);
        BestTimes.Forget();
        BestTimes.Refresh();
    }

    public void OnSigningOut() => CallLater(nameof(OnSuccessfulLogout), 0.1f);

    public void OnSuccessfulLogin()
    {
        AchievementsController.LoggedIn = AchievementsController.service.IsSignedIn;
        if (BestTimes.AreKeptFresh)
            BestTimes.Refresh();
        ShowSignedIn(AchievementsController.LoggedIn);
    }

    public void OnSuccessfulLogout()
    {
        AchievementsController.LoggedIn = false;
        BestTimes.CancelRequests();
        BestTimes.Forget();
        BestTimes.Refresh();
        ShowSignedIn(false);
    }

    private void ShowSignedIn(bool state)
    {
        mobileSignInInProgress = false;
        changeGPGProfileButton?.SetActive(state);
    }

    /// <summary>Lets the player choose a save slot.</summary>
    public void ChangeGPGSaveSlotRequested()
    {
        AchievementsController.Choice.IsAskedFor = true;
        if (AchievementsController.service.IsSignedIn)
            AchievementsController.ShowGPGSaveSlotSelectionUI();
        else
            AchievementsController.LoginWithUI();
    }

    public void NormalChangeProfileRequested()
    {
        if (m_gameState == GameState.MAIN_MENU)
            ReturnToTitleRequested();
        else
            questions.Ask("SwitchProfiles", ReturnToTitleRequested, context: UIContext.SWITCH_PROFILES_CONFIRMATION_POPUP);
    }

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
