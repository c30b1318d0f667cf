using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// Questions and notices in the pop-up. It stands over the screen that raised it, which is there again whatever the
/// answer is.
/// </summary>
public sealed partial class MenuController
{
    public PopupController m_popupController = null!;

    private Question? question;

    /// <param name="Title">The key of its title. An element of that name among the pop-up's own stands in for the content.</param>
    public sealed record Question(string Title, string Content)
    {
        public UIContext Context { get; init; } = UIContext.QUESTION;

        /// <summary>The last one is hovered first: what cannot be undone is never the first choice.</summary>
        public List<Command> Buttons { get; init; } = [Command.YES, Command.NO];

        /// <summary>What "yes" leads to.</summary>
        public Action? Agreed { get; init; }

        /// <summary>What "no" leads to, and every other way out of the question but leaving the screen.</summary>
        public Action? Refused { get; init; }

        /// <summary>The button that gets the hover back.</summary>
        internal SceneObject? RaisedBy { get; init; }
    }

    /// <summary>Title and content are the texts of a name with "_Title" and "_Content".</summary>
    public void Ask(string text, Action agreed, Action? refused = null, UIContext context = UIContext.QUESTION) =>
        Ask(new Question(text + "_Title", text + "_Content") { Context = context, Agreed = agreed, Refused = refused });

    public void Ask(Question asked)
    {
        (m_previousContext, m_uiContext) = (question == null ? m_uiContext : m_previousContext, asked.Context);
        question = asked with { RaisedBy = lastPressed };
        PlayOnce(showNewPageSound);
        // It is made for wide pages.
        m_popupController.Object.LocalScale = new Vector3(MathF.Min(1, Object.Get<InterfaceRoot>()!.Width / 1240));
        m_popupController.SetPopup(asked.Title, asked.Content, asked.Buttons);
        m_popupController.Show();
        RequestDelayedHover(m_popupController.FirstField ?? m_popupController.GetButton(asked.Buttons[^1]), 0.21f);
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

    /// <summary>The answer may have taken the button away that asked.</summary>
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
    /// Shows the hint for the puzzle at hand, below those that were read; then its chain moves on. Where there is none it offers
    /// the help page.
    /// </summary>
    public void HelpRequest()
    {
        // Nobody can read while he walks on.
        requestHelpAfterPause = m_gameState == GameState.IN_GAME;
        if (requestHelpAfterPause)
        {
            PauseButtonPressed();
            return;
        }
        var hints = Controls.GetHintsToRead();
        if (hints.Length == 0)
        {
            AskForHelpPage();
            return;
        }
        var hint = string.Join("\n\n", hints.Select(text => Utils.GetLoc(text)));
        if (Controls.Instance is not { Journey.Level.Kind: LevelKind.Bonus } && Controls.GetCurrentHintsCounterVal() > 1)
            hint += "\n\n" + Utils.GetLoc("DynHint_ComeBackForMore");
        Ask(new Question("ChapterHints_Title", hint) { Context = UIContext.HELP_CONFIRM_POPUP, Buttons = [Command.BACK] });
        if (Controls.HasDynamicHint())
            Controls.DynamicHintViewed();
    }

    /// <summary>It opens beside the game, so nobody gets there by mistake.</summary>
    private void AskForHelpPage() => Ask("HelpPage", DisplayAppropriateHelp, context: UIContext.HELP_CONFIRM_POPUP);

    public void ShowPrivacyPolicy() =>
        Ask(new Question("Privacy", "AndroidPermissionsTextContent_GooglePlay") { Context = UIContext.PRIVACY, Buttons = [Command.OK] });

    public void NormalChangeProfileRequested()
    {
        if (m_gameState == GameState.MAIN_MENU)
            ReturnToTitleRequested();
        else
            Ask("SwitchProfiles", ReturnToTitleRequested, context: UIContext.SWITCH_PROFILES_CONFIRMATION_POPUP);
    }

    /// <summary>Not silently: he may want to look for the copy that was kept.</summary>
    public void TellOfLostPlace()
    {
        noticeInMenu = () => Ask(new Question("LostPlace_Title", "LostPlace_Content") { Buttons = [Command.OK] });
        ReturnToMainMenu();
    }

    /// <summary>The way on is not part of this edition.</summary>
    public void ShowPreAlphaEndPopup() => Ask(
        new Question("Alpha_PE_FinishedUntilNextChapters_Title", "Alpha_PE_FinishedUntilNextChapters_Content")
        {
            Context = UIContext.EA_CHAPTER2_FINISHED_POPUP, Buttons = [Command.OK],
        });
}
