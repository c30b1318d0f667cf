namespace Velorn.Game.Foundation;

/// <summary>
/// What levels and the player ask of the menus. They know no more of them, so that a level also runs without any. What the
/// services tell them is in <see cref="IAccountMenu"/>.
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
    void NotifyLostPlace(bool isSaveKept);

    void UpdateHintsCounter(int value);

    /// <summary>Fetches one of the gallery's four pictures and shows it.</summary>
    void SaveWallpaper(int number);

    /// <summary>Fetches the files one after another, and shows how far it is.</summary>
    void StartFileDownload(List<string> allURLs);
}
