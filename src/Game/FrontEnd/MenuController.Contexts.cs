namespace Velorn.Game.FrontEnd;

/// <summary>
/// Which screen shows. A change hides the old one, shows the new one, and only then lets input through again;
/// until then no other change begins.
/// </summary>
public sealed partial class MenuController
{
    private const float HideTime = 0.4f;

    public UIContext m_uiContext;
    public UIContext m_previousContext;

    /// <summary>A switch from one screen to another is under way.</summary>
    public bool m_switchingContext;

    public SceneObject m_occluder = null!;

    private Routine? m_switchToContextRoutine;
    private UIContext nextContext;

    /// <summary>No page stands between the player and the game, or the last one is just leaving.</summary>
    public bool LeavesPlayerAlone => !showingWallpaper
        && (m_uiContext is UIContext.NONE or UIContext.LOADING || m_switchingContext && nextContext == UIContext.NONE);

    /// <summary>What "back" leads to from every page.</summary>
    private UIContext Home => m_gameState == GameState.PAUSE ? UIContext.PAUSE : UIContext.MAIN_MENU;

    public void SwitchToUIContext(UIContext newContext, bool hidePrevious, Action? callOnSwitched = null, float delay = 0.05f)
    {
        if (m_switchingContext)
            return;
        ForgetQuestion();
        DeselectCurrentObject();
        (m_switchingContext, nextContext) = (true, newContext);
        m_switchToContextRoutine = StartRoutine(Switch(newContext, hidePrevious, callOnSwitched, delay));
    }

    private IEnumerator<Wait> Switch(UIContext newContext, bool hidePrevious, Action? callOnSwitched, float delay)
    {
        InputNotAllowed();
        if (hidePrevious)
            m_previousContext = m_uiContext;
        yield return Wait.RealSeconds(delay);
        if (hidePrevious)
        {
            HideUIContext(m_uiContext);
            yield return m_uiContext == UIContext.NONE ? Wait.NextFrame : Wait.RealSeconds(HideTime);
        }
        m_uiContext = newContext;
        ShowUIContext(newContext);
        yield return Wait.NextFrame;
        SelectDefaultButtonOnSwitch();
        yield return Wait.RealSeconds(0.1f);
        m_switchingContext = false;
        InputAllowed();
        callOnSwitched?.Invoke();
        if (newContext == UIContext.PAUSE && requestHelpAfterPause)
            ButtonPressed(ButtonController.Type.HELP, null);
    }

    private void ShowUIContext(UIContext context)
    {
        switch (context)
        {
            case UIContext.NONE or UIContext.MAIN_MENU:
                DeselectCurrentObject();
                RemoveOccluder();
                break;
            case UIContext.PAUSE:
                ShowOccluder();
                break;
            case UIContext.LOADING:
                ShowCursor(false);
                World.Sound.Levels[SoundLevels.Effects] = SoundLevels.Silence;
                m_loadingPage.Show();
                break;
        }
        if (pages.GetValueOrDefault(context) is not { } page)
            return;
        if (context != UIContext.MAIN_MENU)
            PlayOnce(showNewPageSound);
        page.Show();
    }

    private void HideUIContext(UIContext context)
    {
        pages.GetValueOrDefault(context)?.Hide(by: lastPressed);
        lastPressed = null;
        if (context == UIContext.PAUSE && nextContext == UIContext.NONE)
            RemoveOccluder();
    }

    /// <summary>Leaves things as they stand, and the input open.</summary>
    public void CancelContextSwitching()
    {
        StopRoutine(m_switchToContextRoutine);
        if (m_switchingContext)
            InputAllowed();
        m_switchingContext = false;
    }

    /// <summary>Back to the main menu's context at once, every page hidden.</summary>
    public void HardDisableAllPages()
    {
        CancelContextSwitching();
        CancelLoading();
        ForgetQuestion();
        foreach (var page in pages.Values)
            page.HideNow();
        RemoveOccluder();
        m_uiContext = m_previousContext = UIContext.MAIN_MENU;
        m_gameState = GameState.MAIN_MENU;
        m_pauseRequested = m_resumeFromPausePressed = false;
    }

    /// <summary>Darkens the game behind the pause menu.</summary>
    private void ShowOccluder()
    {
        var isOverText = InGameUIManager.Instance.IntroTextDisplayed;
        m_occluder.Appear(0.15f, isOverText ? 1 : 0.9f);
    }

    private void RemoveOccluder() => m_occluder.Disappear();
}
