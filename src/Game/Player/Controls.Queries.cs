namespace Velorn.Game.Player;

/// <summary>What others ask about him, and whom he asks.</summary>
public sealed partial class Controls
{
    public bool PCControls => !Utils.isMobilePlatform;

    /// <summary>The player may walk, jump and look now.</summary>
    public bool CanControlCharacter() =>
        control.MayAct && control.MayMove && !control.IsPaused && !control.IsInMiniGame && !m_initializing && cinematics.LetsPlay();

    /// <summary>Slower than this, in metres a second, he counts as standing.</summary>
    private const float Standing = 1;

    /// <summary>He has stopped, with his feet on something. It may carry him.</summary>
    public bool StandsStill => ground.IsGrounded() && walk.ReachedSpeed() < Standing;

    /// <summary>He stands still, and nothing carries him to another place.</summary>
    public bool StaysInPlace => StandsStill && character.Velocity.LengthSquared() < Standing * Standing;

    public bool IsLeveEditor() => Journey.Level.Kind == LevelKind.Editor;

    /// <summary>Refreshes the prompt text of every switch.</summary>
    public void UpdateStrings() => InterrupteurController.UpdateAllStrings();

    public static bool IsInHalloweenEvent() => World.Current.Scenes.Active().Kind == LevelKind.Halloween;

    public static bool IsInXmasEvent() => World.Current.Scenes.Active().Kind == LevelKind.Christmas;

    public static bool m_godMode => DeveloperMode.IsGhost;

    public void DisableAllDebugFeatures()
    {
        if (developerMode.IsOn)
            developerMode.Toggle();
    }

    public void DebugLoadNextCheckpoint() => developerMode.JumpToCheckpoint((current, count) => (current + 1) % count);

    public void DebugLoadPreviousCheckpoint() => developerMode.JumpToCheckpoint((current, _) => Math.Max(0, current - 1));

    internal static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>Null in a level that was started without the menus.</summary>
    private static IMenu? FrontEnd => IMenu.Current;

    internal static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>The player's own frame time: the time manipulator slows the world, but not him.</summary>
    internal float OwnDelta => TimeManipulator.IsRunning ? Time.RealDelta : Time.Delta;
}
