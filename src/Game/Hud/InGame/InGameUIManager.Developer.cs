namespace Velorn.Game.Hud;

/// <summary>Jumping between checkpoints in developer mode.</summary>
public sealed partial class InGameUIManager
{
    public static void NextCheckpoint() => Jump(player => player.DebugLoadNextCheckpoint());

    public static void PreviousCheckpoint() => Jump(player => player.DebugLoadPreviousCheckpoint());

    private void StepDeveloperKeys()
    {
        if (DeveloperMode.Instance is not { IsOn: true })
            return;
        var keys = World.Input.Keyboard;
        var actions = InputActionsSingleton.Instance.playerActions;
        if (keys.WasReleased(Key.PadPlus) || keys.WasReleased(Key.Equals) || keys.WasReleased(Key.P) || actions.DirectionalRight.WasPressed)
            NextCheckpoint();
        if (keys.WasReleased(Key.PadMinus) || keys.WasReleased(Key.Minus) || keys.WasReleased(Key.O) || actions.DirectionalLeft.WasPressed)
            PreviousCheckpoint();
    }

    private static void Jump(Action<Controls> move)
    {
        if (IMenu.Current is { TakesInput: true } && Controls.Instance is { developerMode.IsOn: true } player)
            move(player);
        Highlight.Clear();
    }
}
