namespace Velorn.Game.FrontEnd;

/// <summary>Signing in to the games service, and changing the player.</summary>
public sealed partial class MenuController
{
    public static bool LoggedIn;
    public static bool mobileSignInInProgress;

    public void Login()
    {
        AchievementsController.Login();
        MobileSignInInProgress();
    }

    public void LogOut()
    {
        AchievementsController.LogOut();
        changeGPGProfileButton?.SetActive(false);
        mobileSignInInProgress = false;
    }

    /// <summary>Until he signs in himself.</summary>
    private void SignOutForGood()
    {
        LogOut();
        AchievementsController.WantsToStaySignedOut = true;
        pages[UIContext.OPTIONS_PAGE].Show();
    }

    public void MobileSignInInProgress()
    {
        mobileSignInInProgress = true;
        changeGPGProfileButton?.SetActive(true);
    }

    public void OnSuccessfulLogin()
    {
        LoggedIn = AchievementsController.service.IsSignedIn;
        mobileSignInInProgress = false;
        if (autoLBRefresh)
            RefreshLeaderboardsDisplay(false);
        changeGPGProfileButton?.SetActive(LoggedIn);
    }

    public void OnSuccessfulLogout()
    {
        LoggedIn = mobileSignInInProgress = false;
        CancelLeaderboardsRequests();
        ResetLeaderboardsDisplay();
        RefreshLeaderboardsDisplay(false);
        changeGPGProfileButton?.SetActive(false);
    }

    /// <summary>Lets the player choose whose game it is.</summary>
    public void ChangeGPGSaveSlotRequested()
    {
        AchievementsController.explicitRequestToShowSavedGamesUI = true;
        if (AchievementsController.service.IsSignedIn)
            AchievementsController.ShowGPGSaveSlotSelectionUI();
        else
            AchievementsController.LoginWithUI();
    }
}
