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

    private static SceneObject? hoveredObject;
    private static SceneObject? selectedObject;

    public static bool UsingAttachedController =>
        Utils.isMobilePlatform ? controllerConnected : Utils.isConsolePlatform || (controllerConnected && m_usingAttachedController);

    public static void UpdateLeftHandedFromSave() => LeftHanded = VelornSave.GetBool("LeftHanded", false, true);

    public static void HoverObject(SceneObject? newHovered)
    {
        if (!newHovered.Exists() || !newHovered.ActiveInHierarchy)
            return;
        DeHoverCurrentObject();
        if (UsingKeyboardOrController)
            hoveredObject = newHovered;
    }

    public static void DeHoverCurrentObject() => hoveredObject = null;

    public static void SelectObject(SceneObject newSelected)
    {
        DeselectCurrentObject();
        selectedObject = newSelected;
        newSelected.Send("OnSelect", true);
    }

    public static void DeselectCurrentObject()
    {
        DeHoverCurrentObject();
        if (selectedObject.Exists())
            selectedObject.Send("OnSelect", false);
        selectedObject = null;
    }

    public static void StopIdleAnimationOnObject(SceneObject? animated) { }

    public static void ShowCursor(bool state) { }
}
