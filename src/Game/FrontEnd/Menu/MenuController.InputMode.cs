namespace Velorn.Game.FrontEnd;

/// <summary>Whether the menu accepts input, and which device is in use.</summary>
public sealed partial class MenuController
{
    /// <summary>Blocks all menu input. Always false while pages are switched. The HUD and the player check it too.</summary>
    public static bool InputAuthorized
    {
        get => field && !(m_instance is { pages.IsSwitching: true } && m_instance.Exists());
        set;
    }

    /// <summary>Also blocks menu input; used on the way back to the menu or title.</summary>
    public static bool SoftInputAuthorized = true;

    public static bool UsingKeyboardOrController
    {
        get => DeviceInUse.IsKeyboardOrController;
        set => DeviceInUse.IsKeyboardOrController = value;
    }

    /// <summary>A gamepad or keyboard is in use, and not only the touch screen.</summary>
    public static bool controllerConnected
    {
        get => DeviceInUse.ReplacesTouch;
        set => DeviceInUse.ReplacesTouch = value;
    }

    public static bool m_usingAttachedController
    {
        get => DeviceInUse.IsAttached;
        set => DeviceInUse.IsAttached = value;
    }

    public static bool usingKeyboard
    {
        get => DeviceInUse.IsKeyboard;
        set => DeviceInUse.IsKeyboard = value;
    }

    public static TaserControlType SelectedTaserControlType
    {
        get => OptionsController.shootsByButton ? TaserControlType.VIRTUAL_BUTTON : TaserControlType.TAP;
        set => GameSettings.ShootButton.Value = value == TaserControlType.VIRTUAL_BUTTON;
    }

    public static bool LeftHanded
    {
        get => OptionsController.isLeftHanded;
        set => GameSettings.LeftHanded.Value = value;
    }

    public static bool IsInputOpen => InputAuthorized && SoftInputAuthorized;

    public void InputAllowed() => InputAuthorized = true;

    public void InputNotAllowed() => InputAuthorized = false;

    public static void SoftInputAllowed() => SoftInputAuthorized = true;

    public static void SoftInputNotAllowed() => SoftInputAuthorized = false;

    /// <summary>Shows and frees the mouse pointer, or captures it.</summary>
    public static void ShowCursor(bool state) => World.Current.Input.CapturesPointer = !state;
}
