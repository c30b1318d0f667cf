namespace Velorn.Game.Foundation;

/// <summary>Which button is highlighted for keys and gamepads, and which one is selected.</summary>
public static class Highlight
{
    private static readonly Colour selectedThumb = new(0, 1, 0.5f);
    private static readonly Colour releasedThumb = new(0, 1, 1);

    /// <summary>To be highlighted when keys are used again after the mouse.</summary>
    public static SceneObject? AwaitsKeys { get; private set; }

    private static InterfaceSystem Interface => World.Current.Interface;

    public static void Move(SceneObject? to)
    {
        if (!to.Exists() || !to.ActiveInHierarchy)
            return;
        Clear();
        AwaitsKeys = to;
        if (DeviceInUse.ReplacesTouch && Interface.Scheme == ControlScheme.Controller)
            Interface.Hovered = to;
    }

    public static void Clear()
    {
        AwaitsKeys = null;
        Interface.Hovered = null;
    }

    public static void Select(SceneObject? newSelected)
    {
        Deselect();
        Interface.Selected = newSelected;
        ColourThumb(newSelected, selectedThumb);
    }

    public static void Deselect()
    {
        Clear();
        ColourThumb(Interface.Selected, releasedThumb);
        Interface.Selected = null;
    }

    private static void ColourThumb(SceneObject? owner, Colour colour)
    {
        if (owner?.Get<Slider>()?.Thumb is { } thumb)
            thumb.Colour = colour;
    }
}
