using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Questions and notices in the pop-up. Afterwards the page that raised it is active again.</summary>
public sealed partial class MenuController
{
    public PopupController m_popupController = null!;

    private Question? question;

    /// <param name="Title">Its text key. If the pop-up has a custom element of that name, it replaces the content.</param>
    public sealed record Question(string Title, string Content)
    {
        public UIContext Context { get; init; } = UIContext.QUESTION;

        /// <summary>The last one is highlighted first, so that what can't be undone is never the default.</summary>
        public List<Command> Buttons { get; init; } = [Command.YES, Command.NO];

        /// <summary>Called on "yes".</summary>
        public Action? Agreed { get; init; }

        /// <summary>Called on "no" and on every other way of closing it.</summary>
        public Action? Refused { get; init; }

        /// <summary>Highlighted again afterwards.</summary>
        internal SceneObject? RaisedBy { get; init; }
    }

    /// <summary>Title and content are the texts of the name with "_Title" and "_Content".</summary>
    public void Ask(string text, Action agreed, Action? refused = null, UIContext context = UIContext.QUESTION) =>
        Ask(new Question(text + "_Title", text + "_Content") { Context = context, Agreed = agreed, Refused = refused });

    public void Ask(Question asked)
    {
        (m_previousContext, m_uiContext) = (question == null ? m_uiContext : m_previousContext, asked.Context);
        question = asked with { RaisedBy = lastPressed };
        PlayOnce(showNewPageSound);
        // Scaled to fit narrow windows.
        m_popupController.Object.LocalScale = new Vector3(MathF.Min(1, Object.Get<InterfaceRoot>()!.Width / 1240));
        m_popupController.SetPopup(asked.Title, asked.Content, asked.Buttons);
        m_popupController.Show();
        RequestDelayedHover(m_popupController.FirstField ?? m_popupController.GetButton(asked.Buttons[^1]), 0.21f, isOnlyChoice: m_popupController.FirstField == null && asked.Buttons.Count == 1);
    }

    public void HidePopup()
    {
        CancelDelayedHover();
        m_popupController.Hide();
        (m_uiContext, m_previousContext) = (m_previousContext, m_uiContext);
        question = null;
    }

    public void SelectAppropriateYesAction()
    {
        if (question is not { } asked)
        {
            Log.Warn("No YES action for context " + m_uiContext);
            return;
        }
        HidePopup();
        if (asked.Agreed != null)
            asked.Agreed();
        else
            HoverAgain(asked.RaisedBy);
    }

    private void DismissQuestion()
    {
        var asked = question!;
        HidePopup();
        asked.Refused?.Invoke();
        HoverAgain(asked.RaisedBy);
    }

    /// <summary>The answer may have removed the button that asked.</summary>
    private void HoverAgain(SceneObject? button)
    {
        if (button is { ActiveInHierarchy: true })
            HoverObject(button);
        else
            SelectDefaultButtonOnSwitch();
    }

    private void ForgetQuestion()
    {
        if (question != null)
            HidePopup();
    }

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
        Ask(new Question("ChapterHints_Title", hint) { Context = UIContext.HELP_CONFIRM_POPUP, Buttons = [Command.BACK], Refused = afterwards });
        if (PuzzleHints.Instance is { HasNext: true })
            PuzzleHints.Instance?.OnRead();
    }

    /// <summary>Asked first, because it opens a window outside the game.</summary>
    private void AskForHelpPage(Action? refused) => Ask("HelpPage", DisplayAppropriateHelp, refused, UIContext.HELP_CONFIRM_POPUP);

    public void ShowPrivacyPolicy() =>
        Ask(new Question("Privacy", "AndroidPermissionsTextContent_GooglePlay") { Context = UIContext.PRIVACY, Buttons = [Command.OK] });

    public void NormalChangeProfileRequested()
    {
        if (m_gameState == GameState.MAIN_MENU)
            ReturnToTitleRequested();
        else
            Ask("SwitchProfiles", ReturnToTitleRequested, context: UIContext.SWITCH_PROFILES_CONFIRMATION_POPUP);
    }

    /// <summary>A notice, as the player may want to look for the copy that was kept.</summary>
    public void NotifyLostPlace()
    {
        noticeInMenu = () => Ask(new Question("LostPlace_Title", "LostPlace_Content") { Buttons = [Command.OK] });
        ReturnToMainMenu();
    }

    /// <summary>The next chapter is not part of this edition.</summary>
    public void ShowPreAlphaEndPopup() => Ask(
        new Question("Alpha_PE_FinishedUntilNextChapters_Title", "Alpha_PE_FinishedUntilNextChapters_Content")
        {
            Context = UIContext.EA_CHAPTER2_FINISHED_POPUP, Buttons = [Command.OK],
        });
}
