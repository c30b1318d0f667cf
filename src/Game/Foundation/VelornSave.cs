namespace Velorn.Game.Foundation;

/// <summary>
/// The save store. Its keys belong to the type and outlive every scene; its object, made in the boot scene,
/// reads and writes the file.
/// </summary>
public sealed partial class VelornSave : Component
{
    private static VelornSave? m_instance;

    /// <summary>The boot scene is the active one.</summary>
    public static bool isInLoadScene = true;

    /// <summary>Read by the front-end when the menu starts; cleared when a game has been finished.</summary>
    public static bool autoLaunchGame = true;

    public static float lastValidSavedHealthVal = 100;

    /// <summary>Raised after the save file was read, once for every start of a store.</summary>
    public static event Action? OnSavedDataLoaded;

    /// <summary>The store object, or none: then changes stay in memory until there is one.</summary>
    public static VelornSave? Instance
    {
        get
        {
            if (!m_instance.Exists())
                m_instance = Utils.FindObjectIncludingInactive<VelornSave>();
            return m_instance;
        }
    }

    protected override void OnStart() => OnSavedDataLoaded?.Invoke();

    public static void RequestToSave(bool _persistentData, bool _levelData) { }

    public static bool HasQuickLoadInProgress() => false;

    public void LeaveLoadScene() { }
}
