namespace Velorn.Game.Player;

/// <summary>Pausing, resuming, and losing the window's focus.</summary>
public sealed partial class Controls
{
    public static bool gameInFocus = true;
    public static bool speedRunModeBeforePause;
    public static bool controllerDisconnectedWarningDisplayed;

    internal bool pause;
    internal bool previousCanMove;
    internal bool previousCanControl;
    internal bool dialogOnPause;

    /// <summary>The next press of "show stats" is swallowed while the taser is held.</summary>
    internal bool isInitialShowStats = true;

    public void SetPause(bool newPause) { }

    public void PauseButtonPressed() { }

    public void PressPlayNow() { }

    public void SetOptionsMenu(bool state) { }
}
