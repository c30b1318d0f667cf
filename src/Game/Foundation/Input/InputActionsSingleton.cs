namespace Velorn.Game.Foundation;

/// <summary>The input hub: the player's actions, their bindings and the input devices. Kept for the whole run.</summary>
public sealed partial class InputActionsSingleton : Component
{
    private static readonly Saved<string> savedBindings = Saved.Text("Custom_Controls_Bindings");

    private const string NoController = "None";

    private static InputActionsSingleton? _instance;

    /// <summary>The gamepad that was attached last, or "None".</summary>
    public static string ControllerName = NoController;

    [NotCopied] public PlayerActions playerActions = null!;

    /// <summary>Whoever shows the names of keys must refresh them.</summary>
    public event Action? BindingsChanged;

    public static InputActionsSingleton Instance =>
        KeptObject.FindOrCreate(ref _instance, "Templates/System/InputActionsSingleton");

    private static InputDevices Devices => World.Current.Input.Devices;

    protected override void OnCreate()
    {
        if (_instance.Exists())
        {
            Object.Destroy();
            return;
        }
        _instance = this;
        playerActions = new PlayerActions(World.Input);
        Devices.Attached += RememberController;
        Devices.Detached += ForgetController;
        Devices.Ignore(device => device.Class == DeviceClass.Remote);
    }

    protected override void OnStart()
    {
        if (_instance == this)
            BindControls();
    }

    protected override void OnDestroy()
    {
        if (_instance != this)
            return;
        Devices.Attached -= RememberController;
        Devices.Detached -= ForgetController;
        playerActions.Dispose();
    }

    /// <summary>Gives every action its default bindings.</summary>
    public void BindControls()
    {
        playerActions.ResetBindings();
        playerActions.ListenOptions = GetListeningOptions();
        playerActions.None.Enabled = false;
        DefaultBindings.Bind(playerActions);
        foreach (var action in playerActions.Actions)
            action.ListenOptions = GetListeningOptions();
        playerActions.RestsWhileListening = true;
    }

    /// <summary>A key, a button or a finger, whatever it is for.</summary>
    public bool AnythingWasPressed() => World.Input.Keyboard.Typed.Count > 0 || World.Input.Mouse.WasPressed(MouseButton.Left)
        || World.Input.Touches.Any(touch => touch.Phase == TouchPhase.Began) || playerActions.Actions.Any(action => action.WasPressed);

    /// <summary>No restrictions: the same control may be bound to several actions.</summary>
    public static ListenOptions GetListeningOptions() => new();

    public void ResetPlayerActionsToDefaultBindings()
    {
        playerActions.ResetBindings();
        TellBindingsChanged();
    }

    /// <summary>
    /// Loads the bindings from the save, or the defaults. Returns false when the saved ones leave an action
    /// unreachable; they are then deleted.
    /// </summary>
    public bool LoadCustomBindings()
    {
        playerActions.ResetBindings();
        var isSound = !savedBindings.IsSet || playerActions.Load(savedBindings.Value) && RemappableControls.IsPlayable();
        if (!isSound)
        {
            playerActions.ResetBindings();
            savedBindings.Forget();
        }
        TellBindingsChanged();
        return isSound;
    }

    public void SaveAllBindings() => savedBindings.Value = playerActions.Save();

    public void TellBindingsChanged()
    {
        FreeLookKeys();
        BindingsChanged?.Invoke();
    }

    /// <summary>Removes the keys that turn the view by default from that action when the player has bound them to another.</summary>
    private void FreeLookKeys()
    {
        foreach (var look in (ReadOnlySpan<InputAction>)[playerActions.CameraXLeft, playerActions.CameraXRight, playerActions.CameraYUp, playerActions.CameraYDown])
        {
            look.ResetBindings();
            foreach (var key in look.Defaults.Where(binding => binding.Kind == BindingKind.Key))
            {
                if (playerActions.Actions.Any(action => action.IsSettable && action.Has(key)))
                    look.Remove(key);
            }
        }
    }

    public static bool HasAControllerAttached() => GetFirstController() is not null;

    /// <summary>A gamepad, or keyboard and mouse: whatever can steer without a touch screen.</summary>
    public static InputDevice? GetFirstController() =>
        Devices.All.FirstOrDefault(device => DeviceInUse.IsUsable(device) && device.Name != "Fake");

    private static void RememberController(InputDevice device) =>
        ControllerName = DeviceInUse.IsUsable(device) ? device.Name : NoController;

    private static void ForgetController(InputDevice device) => ControllerName = NoController;
}
