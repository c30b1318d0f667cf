namespace Velorn.Game.FrontEnd;

/// <summary>
/// Highlighting buttons for keys and gamepads. While the mouse is in use only the button under it is highlighted; the first
/// key press then highlights the page's default button.
/// </summary>
public sealed partial class MenuController
{
    private Routine? delayedHoverRoutine;

    public static void HoverObject(SceneObject? newHovered) => Highlight.Move(newHovered);

    public static void DeHoverCurrentObject() => Highlight.Clear();

    public static void SelectObject(SceneObject? newSelected) => Highlight.Select(newSelected);

    public static void DeselectCurrentObject() => Highlight.Deselect();

    /// <summary>Highlights the current page's default button.</summary>
    public void SelectDefaultButtonOnSwitch()
    {
        var first = m_popupController.GetDefaultPopupButton() ?? pages.GetValueOrDefault(m_uiContext)?.DefaultButton;
        if (first != World.Interface.Selected)
            HoverObject(first);
    }

    /// <summary>In real time. A new request replaces the previous one.</summary>
    /// <param name="isOnlyChoice">Highlighted after the mouse too, so that the first key presses it.</param>
    public void RequestDelayedHover(SceneObject? toHover, float delay, bool isOnlyChoice = false)
    {
        if (toHover == null || !Object.ActiveInHierarchy)
            return;
        CancelDelayedHover();
        delayedHoverRoutine = StartRoutine(HoverLater(toHover, delay, isOnlyChoice));
    }

    public void CancelDelayedHover()
    {
        StopRoutine(delayedHoverRoutine);
        delayedHoverRoutine = null;
    }

    private static IEnumerator<Wait> HoverLater(SceneObject toHover, float delay, bool isOnlyChoice)
    {
        yield return Wait.RealSeconds(delay);
        HoverObject(toHover);
        if (isOnlyChoice && toHover.ActiveInHierarchy && World.Current.Interface.Scheme == ControlScheme.Mouse)
            World.Current.Interface.Hovered = toHover;
    }

    /// <summary>The first key after the mouse only highlights a button and does not press it.</summary>
    private void WakeNavigation(PlayerActions actions)
    {
        if (m_switchingContext || World.Interface.Hovered != null || World.Interface.Selected != null || HasNoOpenPage && Highlight.AwaitsKeys == null)
            return;
        if (actions.UINavigate.Value == Vector2.Zero && actions.DirectionalMove.Value == Vector2.Zero
            && !actions.TabLeft.WasPressed && !actions.TabRight.WasPressed && !actions.Submit.WasReleased)
            return;
        World.Interface.Scheme = ControlScheme.Controller;
        CustomInputCamera.canMove = false;
        if (Highlight.AwaitsKeys is { ActiveInHierarchy: true })
            HoverObject(Highlight.AwaitsKeys);
        else
            SelectDefaultButtonOnSwitch();
    }
}
