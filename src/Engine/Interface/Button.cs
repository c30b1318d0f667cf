namespace Velorn.Engine.Interface;

public enum ButtonState { Normal, Hovered, Pressed, Disabled }

/// <summary>
/// A button. The message "OnClick" is a click, wherever it comes from. Disabling the component disables the
/// button and shows it.
/// </summary>
public sealed class Button : HitArea
{
    /// <summary>What the state colours; null stands for the widget of the button's own object.</summary>
    public Widget? Target { get; set; }

    public Colour NormalColour { get; set; } = Theme.Button;
    public Colour HoverColour { get; set; } = Theme.ButtonHovered;
    public Colour PressedColour { get; set; } = Theme.ButtonPressed;
    public Colour DisabledColour { get; set; } = Theme.ButtonDisabled;

    public EventList Clicked { get; private set; } = new();

    public ButtonState State { get; private set; }

    /// <summary>Shows a state, at once or over a moment.</summary>
    public void SetState(ButtonState state, bool atOnce = false)
    {
        State = state;
    }

    private void OnClick()
    {
        if (IsActiveAndEnabled)
            Clicked.Fire();
    }
}
