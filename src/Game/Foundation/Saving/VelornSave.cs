using System.Globalization;

namespace Velorn.Game.Foundation;

/// <summary>
/// The save. Its keys belong to the player's <see cref="Profile"/> and outlive every scene; its object, created in the
/// boot scene, reads and writes the file.
/// </summary>
public sealed partial class VelornSave : Component
{
    private static VelornSave? m_instance;

    /// <summary>The boot scene is active.</summary>
    public static bool isInLoadScene = true;

    private static bool firstReadEver = true;

    public SceneObject? flowHolder;

    /// <summary>Raised after the save file was read, also when there was none.</summary>
    public static event Action? OnSavedDataLoaded;

    /// <summary>The store object. Without one, changes stay in memory.</summary>
    public static VelornSave? Instance
    {
        get
        {
            if (!m_instance.Exists())
                m_instance = Utils.FindObjectIncludingInactive<VelornSave>();
            return m_instance;
        }
    }

    protected override void OnCreate()
    {
        if (m_instance.Exists())
            Object.Destroy();
        else
            m_instance = this;
    }

    protected override void OnStart()
    {
        if (m_instance == this)
            Initialize();
    }

    private void Initialize()
    {
        flowHolder?.SetActive(false);
        isInLoadScene = IsInBootScene;
        leaveLoadingRequested = false;
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = cultureInfoToUse;
        World.Input.Devices.ActiveChanged += OnActiveDeviceChanged;
        World.Input.Devices.Attached += OnDeviceAttached;
        _ = InputActionsSingleton.Instance;
        Object.KeepAcrossLoads();

        m_localEditorSavedData.Clear();
        Profile.Begin([]);
        if (InputActionsSingleton.HasAControllerAttached())
            DeviceInUse.ReplacesTouch = DeviceInUse.IsAttached = true;
        LoadSaveGame();

        SaveKey("NativeWidth", World.Display.WindowSize.Width, true);
        SaveKey("NativeHeight", World.Display.WindowSize.Height, true);
    }

    protected override void OnDisable()
    {
        if (m_instance != this)
            return;
        World.Input.Devices.ActiveChanged -= OnActiveDeviceChanged;
        World.Input.Devices.Attached -= OnDeviceAttached;
    }

    protected override void OnQuit() => FinishPendingWrites();

    protected override void OnDestroy() => FinishPendingWrites();

    /// <summary>In the boot scene there is no front-end yet that would follow the devices.</summary>
    private static void OnDeviceAttached(InputDevice newDevice)
    {
        Log.Info("DEVICE ATTACHED: " + newDevice);
        if (!IsInBootScene || newDevice.Class != DeviceClass.Controller)
            return;
        DeviceInUse.ReplacesTouch = true;
        DeviceInUse.Active = newDevice;
        DeviceInUse.IsKeyboardOrController = true;
        DeviceInUse.IsAttached = true;
    }

    private static void OnActiveDeviceChanged(InputDevice newActiveDevice)
    {
        if (!IsInBootScene || newActiveDevice.Class == DeviceClass.Controller)
            return;
        DeviceInUse.IsAttached = false;
        DeviceInUse.IsKeyboardOrController = true;
    }
}
