/*
 * Answers the game's questions from state held by the loader, the pages and the pause keys, and
 * hands its requests on to them. m_gameState is the exception: entering the game and hiding the
 * settings set it to IN_GAME right here.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>What the rest of the game asks, and has no command or page of its own.</summary>
public sealed partial class MenuController
{
    public bool IsInGame => m_gameState == GameState.IN_GAME;

    public bool TakesInput => MenuGate.IsOpen;

    public bool ShowsLoadingPage => loading.Page.IsShowing;

    public bool ShowsBestTimes => pages.Current == UIContext.LEADERBOARDS;

    public bool IsLoading => loading.IsUnderWay;

    /// <summary>
    /// True already while a pause is only on its way, before the pause menu is open.
    /// </summary>
    public bool IsPausing => keys.IsPauseComing || IsInPauseMenu();

    public bool GameFinishedOnce() => StoryEnd.IsKnown;

    public void EnterGame()
    {
        pages.SwitchTo(UIContext.NONE);
        m_gameState = GameState.IN_GAME;
    }

    public void PauseButtonPressed() => keys.Pause();

    public void PauseForHelp() => keys.PauseForHelp();

    public void ShowHelp() => ButtonPressed(ButtonController.Type.HELP, null);

    public void HideSettings()
    {
        DisplayOptions(false, true);
        OptionsController.Instance?.Object.SetActive(false);
        pages.Forget();
        m_gameState = GameState.IN_GAME;
    }

    public bool Announce(GameScene scene) => loading.Announce(scene);

    public void AsynchronousLoad(int buildIndex)
    {
        // An index without a scene never reaches the loader: the player is told that the edition
        // ends here and goes back to the main menu.
        if (World.Scenes.Has(buildIndex))
        {
            loading.Begin(buildIndex);
            return;
        }
        Log.Warn($"Scene {buildIndex} is not part of this edition");
        questions.Tell(endOfEdition);
        ReturnToMainMenu();
    }

    public void SaveWallpaper(int number) => rewards.Fetch([Addresses.OfReward($"Velorn_Tide_{number}.jpg")]);

    public void StartFileDownload(List<string> allURLs) => rewards.Fetch(allURLs);

    public void BeginNextRound()
    {
        // Marks the session as a new game and leaves chapter mode, but loads nothing itself.
        Session.IsNewGame = true;
        SetIsInChapterMode(false);
    }
}
