namespace Velorn.Game.FrontEnd;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class MenuController
{
    // Pages and questions
    public UIContext m_previousContext => questions.IsOpen ? pages.Current : pages.Before;
    public bool m_switchingContext => pages.IsSwitching;
    public SceneObject m_occluder => pages.Occluder;
    public PopupController m_popupController => questions.Popup;

    public void SwitchToUIContext(UIContext newContext, bool hidePrevious, Action? callOnSwitched = null, float delay = 0.05f) =>
        pages.SwitchTo(newContext, callOnSwitched, hidePrevious, delay);

    public void CancelContextSwitching() => pages.CancelSwitch();
    public void HidePopup() => questions.Close();
    public void SelectAppropriateYesAction() => questions.Agree();
    public void RequestDelayedHover(SceneObject? toHover, float delay) => questions.HoverLater(toHover, delay);
    public void CancelDelayedHover() => questions.CancelHover();

    /// <summary>The page before counts as open. Nothing is shown or hidden, and below a question nothing changes.</summary>
    public void RevertToPreviousContext()
    {
        if (!questions.IsOpen)
            pages.Revert();
    }

    public void ShowOccluder() => pages.Darken();
    public void RemoveOccluder() => pages.Lighten();

    public void SelectDefaultButtonOnSwitch() => keys.HighlightDefault();
    public static void HoverObject(SceneObject? newHovered) => Highlight.Move(newHovered);
    public static void DeHoverCurrentObject() => Highlight.Clear();
    public static void SelectObject(SceneObject? newSelected) => Highlight.Select(newSelected);
    public static void DeselectCurrentObject() => Highlight.Deselect();

    // BestTimes
    public void ResetLeaderboardsDisplay(string id) => BestTimes.Of(id)?.ClearScoreState();
    public GetLeaderboardBestTime? GetLeaderBoardDisplay(string id) => BestTimes.Of(id);

    public void SetAutoRefreshLBsFromToogle(bool state)
    {
        BestTimes.AreKeptFresh = state;
        if (state)
            BestTimes.Refresh();
    }

    // Dialogs
    /// <summary>A spoken line. All levels share them.</summary>
    public static AudioClip? GetClipFromCommonList(string clipName) => DialogHolder.GetClip(clipName);

    // Downloads
    public void SaveWallpaperToGallery() => SaveWallpaper(1);
    public void SaveWallpaper2ToGallery() => SaveWallpaper(2);
    public void SaveWallpaper3ToGallery() => SaveWallpaper(3);
    public void SaveWallpaper4ToGallery() => SaveWallpaper(4);

    // InputMode
    public static bool InputAuthorized { get => MenuGate.IsOpen; set => AllowInput(value); }
    public static bool SoftInputAuthorized { get => MenuGate.IsOpen; set => AllowInput(value); }
    public void InputAllowed() => AllowInput(true);
    public void InputNotAllowed() => AllowInput(false);
    public static void SoftInputAllowed() => AllowInput(true);
    public static void SoftInputNotAllowed() => AllowInput(false);

    private static void AllowInput(bool state)
    {
        if (state)
            MenuGate.Open(ClosedBy.Scene);
        else
            MenuGate.Close(ClosedBy.Scene);
    }

    public static PlatformSuffix CurrentPlatformSuffix =>
        controllerConnected ? PlatformSuffix.MOBILE_WITH_CONTROLLER : PlatformSuffix.MOBILE;

    public static string m_platformSuffixString => DeviceInUse.TextEnding;
    public static bool UsingAttachedController => DeviceInUse.IsAttachedController;
    public static bool ShouldDisplayControllerTutorials => controllerConnected;

    // Loading
    public LoadingPage m_loadingPage => loading.Page;
    public static bool HasAsyncLevelLoadingInProcess => GetInstance() is { IsLoading: true };

    // Restarting
    /// <summary>From the settings, and without a question, even while one page follows another.</summary>
    public void CleanRelaunch()
    {
        if (Controls.Instance == null)
            return;
        pages.CancelSwitch();
        ReloadLastCheckpointConfirmed();
    }

    // Settings
    public void ReduceMenuMusicVolume(float newVolume, float reductionDuration, float transitionMultiplier) =>
        music.Lower(newVolume, reductionDuration, transitionMultiplier);

    // Prompts
    /// <summary>Markup for a label, or the word for a tap on a touch screen.</summary>
    public static string GetInteractionKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Interact);

    public static string GetSpriteNameForInteraction() => InputActionsSingleton.Instance.SpriteOf(Actions.Interact);

    // Starting
    public bool HasGameToResume() => StoryStart.HasGame;
    public bool GameToResumeIsValid() => World.Scenes.Has(GameScenes.OfLevel(GameProgress.Level.Value));
    public int GetLevelToResume() => GameProgress.Level.Value;

    // SaveChecks
    /// <summary>The player's birth year is known.</summary>
    public bool HasBirthdate() => GameProgress.BirthYear.Value != "";

    // Seasons
    public static bool HalloweenUnlocked() => GameProgress.HasHalloween.Value;
    public static bool IsXMasUnlocked() => GameProgress.HasChristmas.Value;
    public static void SetHalloweenUnlocked(bool newState) => GameProgress.HasHalloween.Value = newState;
    public static void SetXMasUnlocked(bool newState) => GameProgress.HasChristmas.Value = newState;

    /// <summary>These three tell what the player has chosen, whatever the date says to it.</summary>
    public static bool HalloweenModActive() => Seasons.Chosen.Contains(HalloweenMod);
    public static bool XMASModActive() => Seasons.Chosen.Contains("XMAS");
    public static bool IsForcedDefaultMod() => Seasons.Chosen == "";

    // SignIn
    public void Login()
    {
        AchievementsController.Login();
        MobileSignInInProgress();
    }

    // Seasons
    public static bool ShouldDisplayHalloweenEvent() => Seasons.IsHalloween;
    public static bool ShouldDisplayXMASEvent() => Seasons.IsChristmas;
}
