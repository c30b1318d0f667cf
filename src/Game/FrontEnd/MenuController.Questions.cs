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

    /// <param name="Agreed">What "yes" leads to.</param>
    /// <param name="RaisedBy">The button that gets the hover back.</param>
    private sealed record Question(Action? Agreed, SceneObject? RaisedBy);

    /// <summary>Title and content are the texts of a name with "_Title" and "_Content".</summary>
    private void Ask(UIContext context, string text, Action agreed) =>
        Ask(context, text + "_Title", text + "_Content", agreed, Command.YES, Command.NO);

    private void Ask(UIContext context, string title, string content, Action? agreed, params List<Command> buttons)
    {
        (m_previousContext, m_uiContext) = (question == null ? m_uiContext : m_previousContext, context);
        question = new Question(agreed, lastPressed);
        PlayOnce(showNewPageSound);
        // It is made for wide pages.
        m_popupController.Object.LocalScale = new Vector3(MathF.Min(1, Object.Get<InterfaceRoot>()!.Width / 1240));
        m_popupController.SetPopup(title, content, buttons);
        m_popupController.Show();
        // What cannot be undone is never the first choice.
        RequestDelayedHover(m_popupController.GetButton(buttons[^1]), 0.21f);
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
            HoverObject(asked.RaisedBy);
    }

    private void DismissQuestion()
    {
        var raisedBy = question!.RaisedBy;
        HidePopup();
        HoverObject(raisedBy);
    }

    private void ForgetQuestion()
    {
        if (question != null)
            HidePopup();
    }

    /// <summary>Shows the hint for the puzzle at hand; then its chain moves on.</summary>
    public void HelpRequest()
    {
        requestHelpAfterPause = false;
        if (!Controls.HasDynamicHint())
            return;
        var hint = Utils.GetLoc(Controls.GetDynamicHintID());
        if (Controls.Instance!.currentLevel != bonusChapterNumber)
            hint += "\n\n" + Utils.GetLoc("DynHint_ComeBackForMore");
        Ask(UIContext.HELP_CONFIRM_POPUP, "ChapterHints_Title", hint, null, Command.BACK);
        Controls.DynamicHintViewed();
    }

    public void NormalChangeProfileRequested()
    {
        if (m_gameState == GameState.MAIN_MENU)
            ReturnToTitleRequested();
        else
            Ask(UIContext.SWITCH_PROFILES_CONFIRMATION_POPUP, "SwitchProfiles", ReturnToTitleRequested);
    }

    /// <summary>The way on is not part of this edition.</summary>
    public void ShowPreAlphaEndPopup() => Ask(UIContext.EA_CHAPTER2_FINISHED_POPUP, "Alpha_PE_FinishedUntilNextChapters_Title",
        "Alpha_PE_FinishedUntilNextChapters_Content", null, Command.OK);
}
