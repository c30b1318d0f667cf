namespace Velorn.Game.FrontEnd;

/// <summary>Which device is in use.</summary>
public sealed partial class MenuController
{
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

    /// <summary>Shows and frees the mouse pointer, or captures it.</summary>
    public static void ShowCursor(bool state) => World.Current.Input.CapturesPointer = !state;
}
