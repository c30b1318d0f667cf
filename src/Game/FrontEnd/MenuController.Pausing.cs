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

    /// <summary>Acts on what asked for a pause, or for its end, since the last frame.</summary>
    private void HandlePause()
    {
        var isRequested = m_pauseRequested
            || (InputAuthorized && SoftInputAuthorized && InputActionsSingleton.Instance.playerActions.Pause.WasPressed);
        m_pauseRequested = false;
        if (!isRequested || m_switchingContext || Controls.Instance is not { } player)
            return;
        if (m_gameState == GameState.IN_GAME && !player.GetPause() && !player.inMiniGame && !HasAsyncLevelLoadingInProcess)
            Pause(player);
        else if (m_gameState == GameState.PAUSE && m_uiContext is UIContext.PAUSE or UIContext.OPTIONS_PAGE or UIContext.RECORDINGS_REPLAY)
            ResumeGame();
    }

    private void Pause(Controls player)
    {
        m_gameState = GameState.PAUSE;
        SwitchToUIContext(UIContext.PAUSE, true, null, 0);
        player.SetPause(true);
    }

    public void ResumeGame()
    {
        if (m_gameState != GameState.PAUSE)
            return;
        m_gameState = GameState.IN_GAME;
        SwitchToUIContext(UIContext.NONE, true, null, 0);
        Controls.Instance?.SetPause(false);
    }

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    public void UpdateHintsCounter(int value) => HintsCounter = value;

    public void DisplayAppropriateHelp() { }
}
