namespace Velorn.Game.FrontEnd;

/// <summary>The gates that menu input must pass, and the device in use.</summary>
public sealed partial class MenuController
{
    private static readonly string[] suffixes = ["_PC", "_PC_WithController", "_Mobile", "_Mobile_WithController"];

    /// <summary>Closed during every switch of screens. The player and the HUD honour it too.</summary>
    public static bool InputAuthorized;

    /// <summary>Closed when the kind of input changes, until the next release of anything.</summary>
    public static bool SoftInputAuthorized = true;

    public static bool UsingKeyboardOrController;

    /// <summary>A gamepad or the keyboard is there and accepted: not a touch screen alone.</summary>
    public static bool controllerConnected;

    public static bool m_usingAttachedController;
    public static bool usingKeyboard;

    /// <summary>Ends the text keys that speak of controls.</summary>
    public static string m_platformSuffixString = suffixes[(int)PlatformSuffix.MOBILE];

    public static TaserControlType SelectedTaserControlType;

    /// <summary>The touch zones are swapped.</summary>
    public static bool LeftHanded;

    private static readonly Colour SelectedThumb = new(0, 1, 0.5f);
    private static readonly Colour ReleasedThumb = new(0, 1, 1);

    public static bool UsingAttachedController =>
        Utils.isMobilePlatform ? controllerConnected : Utils.isConsolePlatform || (controllerConnected && m_usingAttachedController);

    public static void UpdateLeftHandedFromSave()
    {
        LeftHanded = VelornSave.GetBool("LeftHanded", false, true);
        Controls.StaticMoveJoy = VelornSave.GetBool("StaticMoveJoy", false, true);
    }

    /// <summary>Only keys and gamepads hover that way; a mouse does it by itself.</summary>
    public static void HoverObject(SceneObject? newHovered)
    {
        if (!newHovered.Exists() || !newHovered.ActiveInHierarchy)
            return;
        DeHoverCurrentObject();
        if (UsingKeyboardOrController)
            World.Current.Interface.Hovered = newHovered;
    }

    public static void DeHoverCurrentObject() => World.Current.Interface.Hovered = null;

    public static void SelectObject(SceneObject newSelected)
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

    public static void StopIdleAnimationOnObject(SceneObject? animated) { }

    /// <summary>Nothing to do: the player takes the pointer while it steers, and leaves it free otherwise.</summary>
    public static void ShowCursor(bool state) { }

    private static void ColourThumb(SceneObject? owner, Colour colour)
    {
        if (owner?.Get<Slider>()?.Thumb is { } thumb)
            thumb.Colour = colour;
    }
}
