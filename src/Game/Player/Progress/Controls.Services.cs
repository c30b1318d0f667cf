namespace Velorn.Game.Player;

/// <summary>Objects of the whole game that the player uses, and his clock.</summary>
public sealed partial class Controls
{
    public static InGameUIManager? inGameUI;
    public static InputActionsSingleton? inputActionsSingleton;

    internal static InGameUIManager Hud => inGameUI.Exists() ? inGameUI : inGameUI = InGameUIManager.Instance;

    /// <summary>Null in a level that was started without the menus.</summary>
    private static IMenu? FrontEnd => IMenu.Current;

    internal static PlayerActions Actions => inputActionsSingleton!.playerActions;

    /// <summary>The player's own frame time: the time manipulator slows the world, but not him.</summary>
    internal float OwnDelta => TimeManipulator.IsRunning ? Time.RealDelta : Time.Delta;

    private static void FetchServices()
    {
        if (!inputActionsSingleton.Exists())
            inputActionsSingleton = InputActionsSingleton.Instance;
        if (!inGameUI.Exists())
            inGameUI = InGameUIManager.Instance;
    }
}
