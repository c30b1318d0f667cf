namespace Velorn.Game.FrontEnd;

/// <summary>Pause and help.</summary>
public sealed partial class MenuController
{
    /// <summary>Written by the player: open the help as soon as the game is paused.</summary>
    public static bool requestHelpAfterPause;

    public bool m_pauseRequested;

    public int HintsCounter { get; private set; }

    public void PauseButtonPressed()
    {
        if (InputAuthorized)
            m_pauseRequested = true;
    }

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    public void UpdateHintsCounter(int value) => HintsCounter = value;

    public void DisplayAppropriateHelp() { }
}
