namespace Velorn.Game.Foundation;

/// <summary>
/// What levels, the player and the services ask of the menus. They know no more of them, so that a level also runs without any.
/// </summary>
public interface IMenu
{
    private static IMenu? current;

    /// <summary>Null in the boot scene, and in a level that was started without the menus.</summary>
    static IMenu? Current
    {
        get => current is Component menu && menu.Exists() ? current : null;
        set => current = value;
    }

    /// <summary>A level is played, and not paused.</summary>
    bool IsInGame { get; }

    /// <summary>No page is open, or the last one is closing.</summary>
    bool HasNoOpenPage { get; }

    /// <summary>Menus, and keys that belong to them, may be used.</summary>
    bool TakesInput { get; }

    bool ShowsLoadingPage { get; }

    bool ShowsBestTimes { get; }

    /// <summary>A level is being loaded behind the loading page.</summary>
    bool IsLoading { get; }

    /// <summary>The game is paused, or about to be.</summary>
    bool IsPausing { get; }

    bool GameFinishedOnce();

    /// <summary>A level has begun: the last page closes.</summary>
    void EnterGame();

    void PauseButtonPressed();

    /// <summary>Pauses the game and opens the help.</summary>
    void PauseForHelp();

    void ShowHelp();

    /// <summary>Closes settings that were opened during the game, without an animation.</summary>
    void HideSettings();

    void HardDisableAllPages();

    void AsynchronousLoad(int buildIndex);

    /// <summary>Shows the next level's name on the loading page. Answers whether the page shows.</summary>
    bool Announce(GameScene scene);

    void ReturnToMainMenu();

    /// <summary>An ending was reached: the next game is a new one, with all chapters.</summary>
    void BeginNextRound();

    /// <summary>The saved checkpoint does not exist any more.</summary>
    void NotifyLostPlace();

    void UpdateHintsCounter(int value);

    void SaveWallpaperToGallery();

    void SaveWallpaper2ToGallery();

    void SaveWallpaper3ToGallery();

    void SaveWallpaper4ToGallery();

    void StartFileDownload(List<string> allURLs);

    /// <summary>Blocks the menus with a notice while the save is read.</summary>
    void ShowPleaseWait(string key, bool instant);

    void TimeoutPleaseWait();

    /// <summary>The save was replaced: the main menu begins anew.</summary>
    void RestartWithOtherSave();

    /// <summary>The save was replaced: a level is left.</summary>
    void LeaveLevelOfOtherSave();

    void OnSigningIn();

    void OnSuccessfulLogin();

    void OnSigningOut();
}
