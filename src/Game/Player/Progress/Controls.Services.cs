namespace Velorn.Game.Player;

/// <summary>Objects of the whole game that the player uses, and his clock.</summary>
public sealed partial class Controls
{
    internal static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>Null in a level that was started without the menus.</summary>
    private static IMenu? FrontEnd => IMenu.Current;

    internal static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>The player's own frame time: the time manipulator slows the world, but not him.</summary>
    internal float OwnDelta => TimeManipulator.IsRunning ? Time.RealDelta : Time.Delta;
}
