namespace Velorn.Game.Player;

/// <summary>The objects of the whole run that the player works with, and the clocks he goes by.</summary>
public sealed partial class Controls
{
    public static InGameUIManager? inGameUI;
    public static InputActionsSingleton? inputActionsSingleton;

    internal static InGameUIManager Hud => inGameUI.Exists() ? inGameUI : inGameUI = InGameUIManager.Instance;

    /// <summary>None in a level that was started without it.</summary>
    private static MenuController? FrontEnd => MenuController.GetInstance();

    internal static PlayerActions Actions => inputActionsSingleton!.playerActions;

    /// <summary>Fingers on the screen steer, because no gamepad or keyboard does.</summary>
    internal static bool UsesTouchControls => Utils.isMobilePlatform && !MenuController.controllerConnected;

    /// <summary>The player's own frame time: the time manipulator slows the world, not him.</summary>
    private float OwnDelta => TimeManipulator.IsRunning ? Time.RealDelta : Time.Delta;

    private static void FetchServices()
    {
        if (!inputActionsSingleton.Exists())
            inputActionsSingleton = InputActionsSingleton.Instance;
        if (!inGameUI.Exists())
            inGameUI = InGameUIManager.Instance;
    }
}
