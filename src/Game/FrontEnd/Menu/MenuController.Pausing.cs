namespace Velorn.Game.FrontEnd;

/// <summary>Input handled every frame: pause, back, tabs and sliders.</summary>
public sealed partial class MenuController
{
    /// <summary>A selected slider's movement a second.</summary>
    private const float SliderSpeed = 0.3f;

    /// <summary>Opens the help as soon as the game is paused.</summary>
    public static bool requestHelpAfterPause;

    public bool m_pauseRequested;

    private bool m_pauseButtonPressed;
    private bool m_resumeFromPausePressed;

    /// <summary>Presses that nothing has answered yet. Those made while pages are switched count once the new page is there.</summary>
    private int pausePresses, cancelPresses;

    /// <summary>The loaded level has not begun yet.</summary>
    private bool isUnseen;

    /// <summary>An open drop-down list has already handled this frame's "back".</summary>
    private bool hadOpenList;

    public int HintsCounter { get; private set; }

    private bool IsPausePressed => pausePresses > 0;

    private bool IsCancelPressed => cancelPresses > 0;

    protected override void OnFrame()
    {
        WakeNavigation(Actions);
        if (showingWallpaper)
        {
            // While a reward is shown, only closing it is possible.
            m_pauseButtonPressed = m_pauseRequested = false;
            if (Actions.Pause.WasReleased || Actions.Cancel.WasReleased)
                StopDownloads();
            return;
        }
        pausePresses += Actions.Pause.WasReleased ? 1 : 0;
        cancelPresses += Actions.Cancel.WasReleased ? 1 : 0;
        if (!PleaseWaitDisplayed && MenuGate.IsOpen)
        {
            WatchFingers();
            ReadPauseInput();
            if (m_uiContext == UIContext.MAIN_MENU && World.Input.Keyboard.WasPressed(Key.Escape))
                ApproachExit();
            if (m_gameState is GameState.MAIN_MENU or GameState.PAUSE || PlayerControl.Instance is { IsInMiniGame: true })
                ReadMenuKeys();
            StepPause();
            (pausePresses, cancelPresses) = (Math.Max(pausePresses - 1, 0), Math.Max(cancelPresses - 1, 0));
        }
        else if (!pages.IsSwitching || pages.LeadsToLoading || Session.IsLeaving)
        {
            // What comes next is another level, or a page that he has not seen.
            pausePresses = cancelPresses = 0;
        }
        hadOpenList = World.Interface.OpenList != null;
    }

    public void PauseButtonPressed()
    {
        if (MenuGate.IsOpen)
            m_pauseButtonPressed = m_pauseRequested = true;
    }

    public void UpdateHintsCounter(int value)
    {
        HintsCounter = value;
        // A hint is open over the pause menu.
        if (questions.IsOpen && IsInPauseMenu())
            pages.Of<MainPage>().ShowCorner();
    }

    private void ReadPauseInput()
    {
        // Some pages open while the game runs. There the key must not open the pause menu over them.
        if (m_gameState == GameState.IN_GAME && (IsPausePressed || IsCancelPressed)
            && pages.InFront is { } page && page.LeaveByKey())
            return;
        m_pauseRequested = (IsPausePressed || m_pauseButtonPressed)
            && (m_gameState == GameState.IN_GAME || m_uiContext == UIContext.PAUSE)
            && !EditorPage.TakesEscape;
        m_pauseButtonPressed = false;
    }

    private void ReadMenuKeys()
    {
        var page = pages.InFront;
        if (IsCancelPressed)
            GoBackByKey();
        else if (Actions.TabLeft.WasPressed)
            page?.SwitchTab(-1);
        else if (Actions.TabRight.WasPressed)
            page?.SwitchTab(1);
        if (World.Interface.Selected?.Get<Slider>() is { } slider)
            MoveSlider(slider);
    }

    private void GoBackByKey()
    {
        if (hadOpenList)
        {
            World.Interface.OpenList?.Close();
            return;
        }
        if (World.Interface.Selected is { } selected && (selected.Get<Slider>() != null || selected.Get<TextInput>() != null))
        {
            DeselectCurrentObject();
            HoverObject(selected.Get<KeyNavigation>()?.OnClickGoTo ?? selected);
            return;
        }
        SelectAppropriateCancelAction();
    }

    /// <summary>
    /// In the main menu, "back" highlights the exit button, but never presses it: the same key leads back from every page, and
    /// one press too many must not exit the game.
    /// </summary>
    private void ApproachExit() => HoverObject(pages.Of<MainPage>().m_exitButton);

    private void MoveSlider(Slider slider)
    {
        var push = Actions.Move.Value.X + Actions.DirectionalMove.Value.X + Actions.UINavigate.Value.X;
        var before = Actions.Move.PreviousValue.X + Actions.DirectionalMove.PreviousValue.X + Actions.UINavigate.PreviousValue.X;
        // The brightness moves in steps, because it is judged by eye.
        if (slider.Object.Parent?.Name.Contains("Brightness") == true)
            slider.Value += push != 0 && before == 0 ? 0.1f * MathF.Sign(push) : 0;
        else
            slider.Value += SliderSpeed * MathF.Sign(push) * Time.RealDelta;
    }

    private void StepPause()
    {
        if (Controls.Instance is not { } player)
            return;
        if (m_gameState == GameState.PAUSE && (m_pauseRequested || m_resumeFromPausePressed))
        {
            m_pauseRequested = m_resumeFromPausePressed = false;
            if (!questions.IsOpen && player.control.IsPaused)
                ResumeGame(player);
        }
        else if (m_gameState == GameState.IN_GAME && (m_pauseRequested || BeginsAlone(player))
            && !player.control.IsPaused && !player.control.IsInMiniGame && !m_loadingPage.IsShowing && !m_loadingInProgress)
        {
            m_pauseRequested = false;
            m_gameState = GameState.PAUSE;
            pages.SwitchTo(UIContext.PAUSE);
            player.SetPause(true);
        }
    }

    /// <summary>The player has gone to another window while the level was loaded: it waits for him.</summary>
    private bool BeginsAlone(Controls player)
    {
        if (!isUnseen || player.m_initializing || m_loadingPage.IsShowing)
            return false;
        isUnseen = false;
        return !World.Display.IsFocused;
    }

    private void ResumeGame(Controls player)
    {
        pages.SwitchTo(UIContext.NONE);
        m_gameState = GameState.IN_GAME;
        player.SetPause(false);
        if (player is { health.Lives: false, respawn.IsAskedFor: false })
            InGameUIManager.Instance.ShowRespawnHint();
    }
}
