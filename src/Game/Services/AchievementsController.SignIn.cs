namespace Velorn.Game.Services;

/// <summary>Signing in and out. Whoever signed out is not signed in again before he asks for it.</summary>
public sealed partial class AchievementsController
{
    private const string ForcedSignOut = "ForcedSignOut";

    /// <summary>Pages that show who plays follow it.</summary>
    public static event Action? SignInChanged;

    public static bool WantsToStaySignedOut
    {
        get => World.Current.Preferences.GetInt(ForcedSignOut) == 1;
        set
        {
            World.Current.Preferences.Set(ForcedSignOut, value ? 1 : 0);
            World.Current.Preferences.Flush();
        }
    }

    /// <summary>May ask the player for his account once.</summary>
    public static void Login()
    {
        Log.Info("Login to Game Services requested");
        WantsToStaySignedOut = false;
        if (service.IsSignedIn)
            return;
        if (MenuController.GetInstance() is { } menu)
        {
            menu.MobileSignInInProgress();
            menu.ShowPleaseWait("SyncingSave", false);
            menu.ResetLeaderboardsDisplay();
            menu.RefreshLeaderboardsDisplay();
        }
        service.SignIn(false, OnSignInAnswered);
    }

    /// <summary>May ask for the account each time.</summary>
    public static void LoginWithUI()
    {
        if (!service.IsSignedIn)
            service.SignIn(true, OnSignInAnswered);
    }

    public static void LogOut()
    {
        if (!service.IsSignedIn)
            return;
        // What was played until now belongs to the slot that is left.
        VelornSave.FinishWriting();
        MenuController.LoggedIn = false;
        service.SignOut();
        ForgetSlot();
        SignInChanged?.Invoke();
        MenuController.GetInstance()?.CallLater(nameof(MenuController.OnSuccessfulLogout), 0.1f);
    }

    public static void OnSignInSucess()
    {
        WantsToStaySignedOut = false;
        Log.Info("Signed in as " + service.PlayerName);
        MenuController.LoggedIn = true;
        SignInChanged?.Invoke();
        MenuController.GetInstance()?.OnSuccessfulLogin();
        // The achievements follow as soon as it is known whose they are.
        ShowGPGSaveSlotSelectionUI();
    }

    public static void OnSignInFailure()
    {
        WantsToStaySignedOut = true;
        MenuController.LoggedIn = false;
        SignInChanged?.Invoke();
        if (!service.IsSignedIn && World.Current.Scenes.IsIn(GameScene.Boot))
            OBBManager.playingWithoutCloudSave = true;
        EndWaiting();
    }

    private static void OnSignInAnswered(ServiceStatus status)
    {
        if (status == ServiceStatus.Success)
        {
            OnSignInSucess();
            return;
        }
        Log.Info("Signing in to the games service FAILED with response: " + status);
        OnSignInFailure();
    }
}
