namespace Velorn.Game.FrontEnd;

/// <summary>
/// Reacts to changes of input devices. Keyboard with mouse counts as a gamepad here: both replace the
/// touch screen.
/// </summary>
public sealed partial class MenuController
{
    /// <summary>The device that prompts are drawn for.</summary>
    public static InputDevice? activeInputController
    {
        get => DeviceInUse.Active;
        set => DeviceInUse.Active = value;
    }

    private static bool IsInMenuScene => World.Current.Scenes.IsIn(GameScene.Menu);

    /// <summary>A gamepad or a keyboard, as opposed to a remote control or the touch screen.</summary>
    public static bool IsUsable(InputDevice? device) => DeviceInUse.IsUsable(device);

    /// <summary>A gamepad was connected. It becomes active with the first press.</summary>
    public static void OnControllerConnectedInputActions(InputDevice device)
    {
        if (IsUsable(device) && device.Class == DeviceClass.Controller)
            activeInputController = device;
    }

    public static void OnControllerDisconnectedInputActions(InputDevice device)
    {
        if (!IsUsable(device) || device.Class != DeviceClass.Controller)
            return;
        Log.Info($"{device.Name} disconnected");
        controllerConnected = m_usingAttachedController = false;
        activeInputController = null;
        Highlight.Clear();
        DeviceInUse.TouchIsBack?.Invoke();
        Notify(InGameUIManager.NotificationType.ControllerDisconnected, 1.8f);
    }

    public static void OnActiveDeviceChanged(InputDevice device)
    {
        Log.Info("ACTIVE DEVICE CHANGED: Now using " + device.Name);
        activeInputController = device;
        var wasConnected = controllerConnected;
        controllerConnected = m_usingAttachedController = UsingKeyboardOrController = IsUsable(device);
        usingKeyboard = device.Class == DeviceClass.Keyboard;
        if (device.Class == DeviceClass.Controller)
            Notify(InGameUIManager.NotificationType.ControllerConnected, 2);
        TellLevel(wasConnected);
        if (!controllerConnected)
        {
            Highlight.Clear();
            return;
        }
        DeviceInUse.TouchReplaced?.Invoke();
        if (World.Current.Interface.Hovered == null && m_instance is { pages.IsSwitching: false, HasNoOpenPage: false } menu
            && menu.Exists())
            menu.keys.HighlightDefault();
    }

    private static void TellLevel(bool wasConnected)
    {
        if (Controls.Instance is not { } player || IsInMenuScene)
            return;
        if (controllerConnected && !wasConnected)
        {
            player.OnControllerConnected();
            InGameUIManager.Instance.OnControllerConnected();
        }
        else if (!controllerConnected && wasConnected)
        {
            player.OnControllerDisconnected();
            InGameUIManager.Instance.OnControllerDisconnected();
        }
        player.NowUsingKeyboardOrController(controllerConnected);
    }

    private static void Notify(InGameUIManager.NotificationType type, float duration)
    {
        if (!World.Current.Scenes.IsIn(GameScene.Boot))
            InGameUIManager.Instance.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, duration);
    }
}
