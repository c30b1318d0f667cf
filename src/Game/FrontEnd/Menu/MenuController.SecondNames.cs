namespace Velorn.Game.FrontEnd;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class MenuController
{
    // Session
    /// <summary>True until the menu has been started once.</summary>
    public static bool HotChapterLoad
    {
        get => !Session.HadMenu;
        set => Session.HadMenu = !value;
    }

    /// <summary>Developer mode.</summary>
    public static bool DebugMode
    {
        get => Session.IsDeveloping;
        set => Session.IsDeveloping = value;
    }

    /// <summary>Hides the interface, for screenshots.</summary>
    public static bool ScreenshotMode
    {
        get => Session.HidesInterface;
        set => Session.HidesInterface = value;
    }

    /// <summary>True in a new game until its first checkpoint.</summary>
    public bool m_isLaunchingNewGame
    {
        get => Session.IsNewGame;
        set => Session.IsNewGame = value;
    }

    /// <summary>A single chapter is being replayed.</summary>
    public bool m_inChapterMode
    {
        get => Session.IsSingleChapter;
        set => Session.IsSingleChapter = value;
    }

    public bool IsInChapterMode() => m_inChapterMode;

    // Pages and questions
    public UIContext m_previousContext => questions.IsOpen ? pages.Current : pages.Before;
    public bool m_switchingContext => pages.IsSwitching;
    public SceneObject m_occluder => pages.Occluder;
    public PopupController m_popupController => questions.Popup;

    public void SwitchToUIContext(UIContext newContext, bool hidePrevious, Action? callOnSwitched = null, float delay = 0.05f) =>
        pages.SwitchTo(newContext, callOnSwitched, hidePrevious, delay);

    public void CancelContextSwitching() => pages.CancelSwitch();
    public void HidePopup() => questions.Close();
    public void ShowPreAlphaEndPopup() => questions.Ask(endOfEdition);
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

    public bool m_pauseRequested => keys.IsPauseComing;

    /// <summary>To be set before the pause is asked for.</summary>
    public static bool requestHelpAfterPause
    {
        get => GetInstance() is { keys.WantsHelp: true };
        set => GetInstance()?.keys.WantsHelp = value;
    }

    public void SelectDefaultButtonOnSwitch() => keys.HighlightDefault();
    public static void HoverObject(SceneObject? newHovered) => Highlight.Move(newHovered);
    public static void DeHoverCurrentObject() => Highlight.Clear();
    public static void SelectObject(SceneObject? newSelected) => Highlight.Select(newSelected);
    public static void DeselectCurrentObject() => Highlight.Deselect();

    // Best times
    public void RefreshLeaderboardsDisplay() => BestTimes.Refresh();
    public void RefreshLeaderboardsDisplay(bool force) => BestTimes.Refresh(force);
    public void CancelLeaderboardsRequests() => BestTimes.CancelRequests();
    public void ResetLeaderboardsDisplay() => BestTimes.Forget();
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

    // Rewards and help
    public bool showingWallpaper => rewards.IsOpen;
    public void StartWallpaperDownload(string url) => rewards.Fetch([url]);
    public void StopDownloads() => rewards.Close();
    public void SaveWallpaperToGallery() => SaveWallpaper(1);
    public void SaveWallpaper2ToGallery() => SaveWallpaper(2);
    public void SaveWallpaper3ToGallery() => SaveWallpaper(3);
    public void SaveWallpaper4ToGallery() => SaveWallpaper(4);

    // Input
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

    public static bool UsingKeyboardOrController
    {
        get => DeviceInUse.IsKeyboardOrController;
        set => DeviceInUse.IsKeyboardOrController = value;
    }

    /// <summary>A gamepad or keyboard is in use, and not only the touch screen.</summary>
    public static bool controllerConnected
    {
        get => DeviceInUse.ReplacesTouch;
        set => DeviceInUse.ReplacesTouch = value;
    }

    public static bool m_usingAttachedController
    {
        get => DeviceInUse.IsAttached;
        set => DeviceInUse.IsAttached = value;
    }

    public static bool usingKeyboard
    {
        get => DeviceInUse.IsKeyboard;
        set => DeviceInUse.IsKeyboard = value;
    }

    public static bool LeftHanded
    {
        get => OptionsController.isLeftHanded;
        set => GameSettings.LeftHanded.Value = value;
    }

    public static InputDevice? activeInputController { get => DeviceInUse.Active; set => DeviceInUse.Active = value; }
    public static void OnControllerConnectedInputActions(InputDevice device) => DeviceFollower.OnAttached(device);
    public static void OnControllerDisconnectedInputActions(InputDevice device) => DeviceFollower.OnDetached(device);
    public static void OnActiveDeviceChanged(InputDevice device) => DeviceFollower.OnActiveChanged(device);

    /// <summary>Shows and frees the mouse pointer, or captures it.</summary>
    public static void ShowCursor(bool state) => World.Current.Input.CapturesPointer = !state;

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
    public static float GetAttenuationFromSlider(float value) => SoundLevels.FromSlider(value);
    public static float GetFOVFromSlider(float value) => GameSettings.ViewOfSlider(value);
    public void LoadSoundValueFromSave() => VolumeSetting.ApplyAll(World);
    public void SetTaserAutoAimValue(bool value) => OptionsPage.SetAutoAim(value);

    private MenuMusic? music;

    public void ReduceMenuMusicVolume(float newVolume, float reductionDuration, float transitionMultiplier) =>
        (music ??= new MenuMusic(this)).Lower(newVolume, reductionDuration, transitionMultiplier);

    // Prompts
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;
    public static string GetCancelKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Pause);

    /// <summary>Markup for a label, or the word for a tap on a touch screen.</summary>
    public static string GetInteractionKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Interact);

    public static string GetSpriteNameForInteraction() => InputActionsSingleton.Instance.SpriteOf(Actions.Interact);

    // Starting
    public bool HasGameToResume() => StoryStart.HasGame;
    public bool GameToResumeIsValid() => World.Scenes.Has(GameScenes.OfLevel(GameProgress.Level.Value));
    public int GetLevelToResume() => GameProgress.Level.Value;

    /// <summary>Nothing is kept of the save that would have to be read anew.</summary>
    public void CheckSaveForResume() { }
    public void CheckSaveForFinished() { }

    // Seasons
    public const string HalloweenMod = Seasons.Halloween, XmasMod = Seasons.Christmas;
    public static string currentUserMod { get => Seasons.Chosen; set => Seasons.Chosen = value; }
    public static bool initialModCheckDone { get => SeasonChoice.WasChecked; set => SeasonChoice.WasChecked = value; }
    public static void RefreshDesiredUserMod() => SeasonChoice.Decorate();

    public void SetNewUserMod(string name, bool state)
    {
        if (state)
            SeasonChoice.Choose(name);
    }

    public static bool HalloweenUnlocked() => GameProgress.HasHalloween.Value;
    public static bool IsXMasUnlocked() => GameProgress.HasChristmas.Value;
    public static void SetHalloweenUnlocked(bool newState) => GameProgress.HasHalloween.Value = newState;
    public static void SetXMasUnlocked(bool newState) => GameProgress.HasChristmas.Value = newState;

    /// <summary>These three tell what the player has chosen, whatever the date says to it.</summary>
    public static bool HalloweenModActive() => Seasons.Chosen.Contains(HalloweenMod);
    public static bool XMASModActive() => Seasons.Chosen.Contains("XMAS");
    public static bool IsForcedDefaultMod() => Seasons.Chosen == "";

    public static bool ShouldDisplayHalloweenEvent() => Seasons.IsHalloween;
    public static bool ShouldDisplayXMASEvent() => Seasons.IsChristmas;

    // Account
    public void Login()
    {
        AchievementsController.Login();
        MobileSignInInProgress();
    }

    /// <summary>The player's birth year is known.</summary>
    public bool HasBirthdate() => GameProgress.BirthYear.Value != "";
}
