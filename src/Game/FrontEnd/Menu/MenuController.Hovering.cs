namespace Velorn.Game.FrontEnd;

/// <summary>
/// Highlighting buttons for keys and gamepads. While the mouse is in use only the button under it is highlighted; the first
/// key press then highlights the page's default button.
/// </summary>
public sealed partial class MenuController
{
    public static void HoverObject(SceneObject? newHovered) => Highlight.Move(newHovered);

    public static void DeHoverCurrentObject() => Highlight.Clear();

    public static void SelectObject(SceneObject? newSelected) => Highlight.Select(newSelected);

    public static void DeselectCurrentObject() => Highlight.Deselect();

    /// <summary>Highlights the current page's default button.</summary>
    public void SelectDefaultButtonOnSwitch()
    {
        var first = questions.Popup.GetDefaultPopupButton() ?? pages.InFront?.DefaultButton;
        if (first != World.Interface.Selected)
            HoverObject(first);
    }

    /// <summary>The first key after the mouse only highlights a button and does not press it.</summary>
    private void WakeNavigation(PlayerActions actions)
    {
        if (pages.IsSwitching || World.Interface.Hovered != null || World.Interface.Selected != null || HasNoOpenPage && Highlight.AwaitsKeys == null)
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
