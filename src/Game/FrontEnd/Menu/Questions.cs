using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The question or notice that stands over the open page, in the pop-up. Afterwards the page is active again. What is asked opens at once,
/// whatever happens just then: the right time is up to the caller, who usually answers a button. Only a notice that is told waits for its moment.
/// </summary>
public sealed class Questions(MenuController menu)
{
    private readonly List<Question> waiting = [];
    private Question? open;
    private Routine? delayedHover;

    public PopupController Popup { get; set; } = null!;

    public bool IsOpen => open != null;

    /// <summary>Null while there is none.</summary>
    public Context? Context => open?.Context;

    /// <summary>Title and content are the texts of the name with "_Title" and "_Content".</summary>
    public void Ask(string text, Action agreed, Action? refused = null, Context context = MenuController.UIContext.QUESTION) =>
        Ask(new Question(text + "_Title", text + "_Content") { Context = context, Agreed = agreed, Refused = refused });

    /// <summary>Opens it at once.</summary>
    public void Ask(Question asked)
    {
        open = asked with { RaisedBy = menu.pages.LastPressed };
        menu.PlayOnce(menu.showNewPageSound);
        // Scaled to fit narrow windows.
        Popup.Object.LocalScale = new Vector3(MathF.Min(1, menu.Get<InterfaceRoot>()!.Width / 1240));
        Popup.SetPopup(asked.Title, asked.Content, asked.Buttons);
        Popup.Show();
        HoverLater(Popup.FirstField ?? Popup.GetButton(asked.Buttons[^1]), 0.21f, isOnlyChoice: Popup.FirstField == null && asked.Buttons.Count == 1);
    }

    /// <summary>A notice that may come at any time. It waits until a page of the main menu stands still, and nothing else is asked there.</summary>
    public void Tell(Question notice)
    {
        if (!waiting.Exists(other => other.Content == notice.Content))
            waiting.Add(notice);
    }

    /// <summary>Each frame.</summary>
    public void TellWaiting()
    {
        if (waiting.Count == 0 || !menu.IsAtRest)
            return;
        Ask(waiting[0]);
        waiting.RemoveAt(0);
    }

    public void Agree()
    {
        if (open is not { } asked)
        {
            Log.Warn("No YES action for context " + menu.m_uiContext);
            return;
        }
        Close();
        if (asked.Agreed != null)
            asked.Agreed();
        else
            HoverAgain(asked.RaisedBy);
    }

    public void Refuse()
    {
        var asked = open!;
        Close();
        asked.Refused?.Invoke();
        HoverAgain(asked.RaisedBy);
    }

    /// <summary>Closes it without an answer, as its page goes.</summary>
    public void Forget()
    {
        if (IsOpen)
            Close();
    }

    public void Close()
    {
        CancelHover();
        Popup.Hide();
        open = null;
    }

    /// <summary>The answer may have removed the button that asked.</summary>
    private void HoverAgain(SceneObject? button)
    {
        if (button is { ActiveInHierarchy: true })
            Highlight.Move(button);
        else
            menu.keys.HighlightDefault();
    }

    /// <summary>In real time. A new request replaces the previous one.</summary>
    /// <param name="isOnlyChoice">Highlighted after the mouse too, so that the first key presses it.</param>
    public void HoverLater(SceneObject? button, float delay, bool isOnlyChoice = false)
    {
        if (button == null || !menu.Object.ActiveInHierarchy)
            return;
        CancelHover();
        delayedHover = menu.StartRoutine(Hover(button, delay, isOnlyChoice));
    }

    public void CancelHover()
    {
        menu.StopRoutine(delayedHover);
        delayedHover = null;
    }

    private static IEnumerator<Wait> Hover(SceneObject button, float delay, bool isOnlyChoice)
    {
        yield return Wait.RealSeconds(delay);
        Highlight.Move(button);
        if (isOnlyChoice && button.ActiveInHierarchy && World.Current.Interface.Scheme == ControlScheme.Mouse)
            World.Current.Interface.Hovered = button;
    }
}
