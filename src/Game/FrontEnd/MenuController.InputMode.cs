namespace Velorn.Game.FrontEnd;

/// <summary>The gates that menu input must pass, and the device in use.</summary>
public sealed partial class MenuController
{
    private static readonly string[] suffixes = ["_PC", "_PC_WithController", "_Mobile", "_Mobile_WithController"];

    /// <summary>
    /// The hard gate. It stays shut while screens change, whoever opens it meanwhile. The HUD and the player honour
    /// it too.
    /// </summary>
    public static bool InputAuthorized
    {
        get => field && !(m_instance is { m_switchingContext: true } && m_instance.Exists());
        set;
    }

    /// <summary>The soft gate: shut on the way back to the menu or the title.</summary>
    public static bool SoftInputAuthorized = true;

    public static bool UsingKeyboardOrController
    {
        get => DeviceInUse.IsKeyboardOrController;
        set => DeviceInUse.IsKeyboardOrController = value;
    }

    /// <summary>A gamepad or the keyboard is there and accepted: not a touch screen alone.</summary>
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

    public static PlatformSuffix CurrentPlatformSuffix;

    /// <summary>Ends the text keys that speak of controls.</summary>
    public static string m_platformSuffixString = suffixes[(int)PlatformSuffix.MOBILE];

    public static TaserControlType SelectedTaserControlType;

    /// <summary>The touch zones are swapped.</summary>
    public static bool LeftHanded;

    public static bool IsInputOpen => InputAuthorized && SoftInputAuthorized;

    public static bool UsingAttachedController => DeviceInUse.IsAttachedController;

    public static bool ShouldDisplayControllerTutorials => controllerConnected;

    public void InputAllowed() => InputAuthorized = true;

    public void InputNotAllowed() => InputAuthorized = false;

    public static void SoftInputAllowed() => SoftInputAuthorized = true;

    public static void SoftInputNotAllowed() => SoftInputAuthorized = false;

    public static void SetPlatformSuffix(PlatformSuffix suffix)
    {
        CurrentPlatformSuffix = suffix;
        m_platformSuffixString = suffixes[(int)suffix];
    }

    public static void CheckPlatformSuffix() => SetPlatformSuffix(
        ShouldDisplayControllerTutorials ? PlatformSuffix.MOBILE_WITH_CONTROLLER : PlatformSuffix.MOBILE);

    public static void UpdateLeftHandedFromSave()
    {
        LeftHanded = GameSettings.LeftHanded.Value;
        Controls.StaticMoveJoy = GameSettings.StaticMoveStick.Value;
    }

    /// <summary>Sets the pointer free, or takes it. A player who steers keeps it in any case.</summary>
    public static void ShowCursor(bool state) => World.Current.Input.CapturesPointer = !state;
}
