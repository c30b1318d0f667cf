namespace Velorn.Game.FrontEnd;

/// <summary>
/// Highlighting buttons for keys and gamepads. While the mouse is in use only the button under it is highlighted; the first
/// key press then highlights the page's default button.
/// </summary>
public sealed partial class MenuController
{
    private static readonly Colour SelectedThumb = new(0, 1, 0.5f);
    private static readonly Colour ReleasedThumb = new(0, 1, 1);

    /// <summary>To be highlighted when keys are used again.</summary>
    private static SceneObject? awaitsKeys;

    private Routine? delayedHoverRoutine;

    public static void HoverObject(SceneObject? newHovered)
    {
        if (!newHovered.Exists() || !newHovered.ActiveInHierarchy)
            return;
        DeHoverCurrentObject();
        awaitsKeys = newHovered;
        if (controllerConnected && World.Current.Interface.Scheme == ControlScheme.Controller)
            World.Current.Interface.Hovered = newHovered;
    }

    public static void DeHoverCurrentObject()
    {
        awaitsKeys = null;
        World.Current.Interface.Hovered = null;
    }

    public static void SelectObject(SceneObject? newSelected)
    {
        DeselectCurrentObject();
        World.Current.Interface.Selected = newSelected;
        ColourThumb(newSelected, SelectedThumb);
    }

    public static void DeselectCurrentObject()
    {
        DeHoverCurrentObject();
        ColourThumb(World.Current.Interface.Selected, ReleasedThumb);
        World.Current.Interface.Selected = null;
    }

    /// <summary>Highlights the current page's default button.</summary>
    public void SelectDefaultButtonOnSwitch()
    {
        var first = m_popupController.GetDefaultPopupButton() ?? pages.GetValueOrDefault(m_uiContext)?.DefaultButton;
        if (first != World.Interface.Selected)
            HoverObject(first);
    }

    /// <summary>In real time. A new request replaces the previous one.</summary>
    public void RequestDelayedHover(SceneObject? toHover, float delay)
    {
        if (toHover == null || !Object.ActiveInHierarchy)
            return;
        CancelDelayedHover();
        delayedHoverRoutine = StartRoutine(HoverLater(toHover, delay));
    }

    public void CancelDelayedHover()
    {
        StopRoutine(delayedHoverRoutine);
        delayedHoverRoutine = null;
    }

    private static IEnumerator<Wait> HoverLater(SceneObject toHover, float delay)
    {
        yield return Wait.RealSeconds(delay);
        HoverObject(toHover);
    }

    /// <summary>The first key after the mouse only highlights a button and does not press it.</summary>
    private void WakeNavigation(PlayerActions actions)
    {
        if (m_switchingContext || World.Interface.Hovered != null || World.Interface.Selected != null || HasNoOpenPage && awaitsKeys == null)
            return;
        if (actions.UINavigate.Value == Vector2.Zero && actions.DirectionalMove.Value == Vector2.Zero
            && !actions.TabLeft.WasPressed && !actions.TabRight.WasPressed && !actions.Submit.WasReleased)
            return;
        World.Interface.Scheme = ControlScheme.Controller;
        CustomInputCamera.canMove = false;
        if (awaitsKeys is { ActiveInHierarchy: true })
            HoverObject(awaitsKeys);
        else
            SelectDefaultButtonOnSwitch();
    }

    private static void ColourThumb(SceneObject? owner, Colour colour)
    {
        if (owner?.Get<Slider>()?.Thumb is { } thumb)
            thumb.Colour = colour;
    }
}
