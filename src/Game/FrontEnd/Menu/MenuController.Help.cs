using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Hints for the current puzzle, and the way to the help pages.</summary>
public sealed partial class MenuController
{
    /// <summary>How many hints are left for the current puzzle.</summary>
    public int HintsCounter { get; private set; }

    public void UpdateHintsCounter(int value)
    {
        HintsCounter = value;
        // A hint is open over the pause menu.
        if (questions.IsOpen && IsInPauseMenu())
            pages.Of<MainPage>().ShowCorner();
    }

    /// <summary>The game is paused for reading.</summary>
    public void HelpRequest()
    {
        if (m_gameState == GameState.IN_GAME)
            keys.PauseForHelp();
        else
            ShowHint(hasPausedForIt: false);
    }

    /// <summary>
    /// Shows the current puzzle's hint together with those already read, and advances. Offers the help page when there is none.
    /// </summary>
    internal void ShowHint(bool hasPausedForIt)
    {
        // In the gallery the game then goes on. Elsewhere the next hint waits in the pause menu.
        var isInGallery = Journey.Current is { Level.Kind: LevelKind.Bonus };
        Action? afterwards = isInGallery && hasPausedForIt ? keys.GoOn : null;
        var hints = PuzzleHints.Instance?.Texts ?? [];
        if (hints.Length == 0)
        {
            AskForHelpPage(afterwards);
            return;
        }
        var hint = string.Join("\n\n", hints.Select(text => Utils.GetLoc(text)));
        if (!isInGallery && PuzzleHints.Instance is { Left: > 1 })
            hint += "\n\n" + Utils.GetLoc("DynHint_ComeBackForMore");
        questions.Ask(new Question("ChapterHints_Title", hint) { Context = UIContext.HELP_CONFIRM_POPUP, Buttons = [Command.BACK], Refused = afterwards });
        if (PuzzleHints.Instance is { HasNext: true })
            PuzzleHints.Instance?.OnRead();
    }

    /// <summary>Asked first, because it opens a window outside the game.</summary>
    private void AskForHelpPage(Action? refused) => questions.Ask("HelpPage", DisplayAppropriateHelp, refused, UIContext.HELP_CONFIRM_POPUP);

    /// <summary>Opens the help in the browser, at the current puzzle.</summary>
    public void DisplayAppropriateHelp()
    {
        if (!HelpPages.OpenHere(World))
            questions.Ask(new Question("HelpPage_Title", $"{Utils.GetLoc("HelpPage_NoBrowser")}\n{World.Browser.LastOpened}") { Buttons = [Command.OK] });
    }

    public void ShowPrivacyPolicy() =>
        questions.Ask(new Question("Privacy", "AndroidPermissionsTextContent_GooglePlay") { Context = UIContext.PRIVACY, Buttons = [Command.OK] });
}
