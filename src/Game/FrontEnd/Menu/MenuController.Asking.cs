using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Questions and notices that more than one place raises.</summary>
public sealed partial class MenuController
{
    /// <summary>The next chapter is not part of this edition.</summary>
    private static readonly Question endOfEdition = new("Alpha_PE_FinishedUntilNextChapters_Title", "Alpha_PE_FinishedUntilNextChapters_Content")
    {
        Context = UIContext.EA_CHAPTER2_FINISHED_POPUP, Buttons = [Command.OK],
    };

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

    public void ShowPrivacyPolicy() =>
        questions.Ask(new Question("Privacy", "AndroidPermissionsTextContent_GooglePlay") { Context = UIContext.PRIVACY, Buttons = [Command.OK] });

    public void NormalChangeProfileRequested()
    {
        if (m_gameState == GameState.MAIN_MENU)
            ReturnToTitleRequested();
        else
            questions.Ask("SwitchProfiles", ReturnToTitleRequested, context: UIContext.SWITCH_PROFILES_CONFIRMATION_POPUP);
    }

    /// <summary>A notice, as the player may want to look for the copy that was kept.</summary>
    public void NotifyLostPlace(bool isSaveKept)
    {
        questions.Tell(new Question("LostPlace_Title", isSaveKept ? "LostPlace_Content" : "LostPlace_NotKept") { Buttons = [Command.OK] });
        ReturnToMainMenu();
    }

    public void ShowPreAlphaEndPopup() => questions.Ask(endOfEdition);
}
