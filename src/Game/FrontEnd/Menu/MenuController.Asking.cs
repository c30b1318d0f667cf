using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Questions and notices that more than one place raises.</summary>
public sealed partial class MenuController
{
    /// <summary>
    /// Shows the current puzzle's hint together with those already read, and advances. Offers the help page when there is none.
    /// </summary>
    public void HelpRequest()
    {
        // The game is paused for reading. In the gallery it goes on afterwards; elsewhere the next hint waits in the pause menu.
        var isInGallery = Journey.Current is { Level.Kind: LevelKind.Bonus };
        Action? afterwards = isInGallery && requestHelpAfterPause ? () => m_resumeFromPausePressed = true : null;
        requestHelpAfterPause = m_gameState == GameState.IN_GAME;
        if (requestHelpAfterPause)
        {
            PauseButtonPressed();
            return;
        }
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
        noticeInMenu = () => questions.Ask(new Question("LostPlace_Title", isSaveKept ? "LostPlace_Content" : "LostPlace_NotKept") { Buttons = [Command.OK] });
        ReturnToMainMenu();
    }

    /// <summary>The next chapter is not part of this edition.</summary>
    public void ShowPreAlphaEndPopup() => questions.Ask(
        new Question("Alpha_PE_FinishedUntilNextChapters_Title", "Alpha_PE_FinishedUntilNextChapters_Content")
        {
            Context = UIContext.EA_CHAPTER2_FINISHED_POPUP, Buttons = [Command.OK],
        });
}
