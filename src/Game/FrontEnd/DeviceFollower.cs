/*
 * Keeps the shared state in DeviceInUse in line with the input devices and passes changes on.
 * OnCreate subscribes three static handlers and OnDestroy removes them. Attaching a controller
 * only names it as active, while detaching one brings the touch screen back. OnActiveChanged does
 * the full switch: it sets the flags, tells the level, and then clears the highlight or gives the
 * open menu page one.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>
/// Reacts to changes of input devices, and tells the menu, the HUD and the player. Keyboard with mouse counts as a gamepad here: both
/// replace the touch screen. It is on the same object as the input hub, which lives for the whole run.
/// </summary>
public sealed class DeviceFollower : Component
{
    private InputDevices Devices => World.Input.Devices;

    protected override void OnCreate()
    {
        // Each subscription needs its counterpart in OnDestroy, or the handlers would still be
        // called after this object is gone.
        Devices.Attached += OnAttached;
        Devices.Detached += OnDetached;
        Devices.ActiveChanged += OnActiveChanged;
    }

    protected override void OnDestroy()
    {
        Devices.Attached -= OnAttached;
        Devices.Detached -= OnDetached;
        Devices.ActiveChanged -= OnActiveChanged;
    }

    /// <summary>A gamepad was connected. It becomes active with the first press.</summary>
    internal static void OnAttached(InputDevice device)
    {
        // The flags that replace the touch screen are left alone here. They change in
        // OnActiveChanged.
        if (DeviceInUse.IsUsable(device) && device.Class == DeviceClass.Controller)
            DeviceInUse.Active = device;
    }

    internal static void OnDetached(InputDevice device)
    {
        // Keyboards end here too, so only a lost controller brings the touch screen back.
        if (!DeviceInUse.IsUsable(device) || device.Class != DeviceClass.Controller)
            return;
        Log.Info($"{device.Name} disconnected");
        // The flags are cleared before TouchIsBack is raised, so its listeners already read the
        // new state.
        DeviceInUse.ReplacesTouch = DeviceInUse.IsAttached = false;
        DeviceInUse.Active = null;
        Highlight.Clear();
        DeviceInUse.TouchIsBack?.Invoke();
        Notify(InGameUIManager.NotificationType.ControllerDisconnected, 1.8f);
    }

    public static void OnActiveChanged(InputDevice device)
    {
        Log.Info("ACTIVE DEVICE CHANGED: Now using " + device.Name);
        DeviceInUse.Active = device;
        // Must be read before the next line overwrites it. TellLevel needs the old value to see a
        // change.
        var wasConnected = DeviceInUse.ReplacesTouch;
        DeviceInUse.ReplacesTouch = DeviceInUse.IsAttached = DeviceInUse.IsKeyboardOrController = DeviceInUse.IsUsable(device);
        DeviceInUse.IsKeyboard = device.Class == DeviceClass.Keyboard;
        if (device.Class == DeviceClass.Controller)
            Notify(InGameUIManager.NotificationType.ControllerConnected, 2);
        // Comes before the branch below, because the level must also hear of a return to touch.
        TellLevel(wasConnected);
        if (!DeviceInUse.ReplacesTouch)
        {
            Highlight.Clear();
            return;
        }
        DeviceInUse.TouchReplaced?.Invoke();
        // The default highlight is only for a menu with an open page that isn't just switching,
        // and it doesn't replace an object that is already hovered.
        if (World.Current.Interface.Hovered == null && MenuController.GetInstance() is { pages.IsSwitching: false, HasNoOpenPage: false } menu)
            menu.keys.HighlightDefault();
    }

    private static void TellLevel(bool wasConnected)
    {
        // Without a player, or in the menu scene, there is no level to tell.
        if (Controls.Instance is not { } player || World.Current.Scenes.IsIn(GameScene.Menu))
            return;
        // Only a real change counts. From keyboard to gamepad both values are true, so neither
        // branch runs and only the last call below tells the player.
        if (DeviceInUse.ReplacesTouch && !wasConnected)
        {
            player.OnControllerConnected();
            InGameUIManager.Instance.OnControllerConnected();
        }
        else if (!DeviceInUse.ReplacesTouch && wasConnected)
        {
            player.OnControllerDisconnected();
            InGameUIManager.Instance.OnControllerDisconnected();
        }
        player.NowUsingKeyboardOrController(DeviceInUse.ReplacesTouch);
    }

    private static void Notify(InGameUIManager.NotificationType type, float duration)
    {
        // The boot scene is left out. Elsewhere an InGameUIManager must exist when this is called.
        if (!World.Current.Scenes.IsIn(GameScene.Boot))
            InGameUIManager.Instance.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, duration);
    }
}
