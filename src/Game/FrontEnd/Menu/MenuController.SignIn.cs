namespace Velorn.Game.FrontEnd;

/// <summary>Signing in and out, and switching the player.</summary>
public sealed partial class MenuController
{
    public static bool mobileSignInInProgress;

    public void LogOut()
    {
        AchievementsController.LogOut();
        if (AchievementsController.service.IsSignedIn)
            return;
        changeGPGProfileButton?.SetActive(false);
        mobileSignInInProgress = false;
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
        mobileSignInInProgress = true;
        changeGPGProfileButton?.SetActive(true);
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
        mobileSignInInProgress = false;
        if (BestTimes.AreKeptFresh)
            RefreshLeaderboardsDisplay(false);
        changeGPGProfileButton?.SetActive(AchievementsController.LoggedIn);
    }

    public void OnSuccessfulLogout()
    {
        AchievementsController.LoggedIn = mobileSignInInProgress = false;
        CancelLeaderboardsRequests();
        ResetLeaderboardsDisplay();
        RefreshLeaderboardsDisplay(false);
        changeGPGProfileButton?.SetActive(false);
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
}
