namespace Velorn.Game.FrontEnd;

/// <summary>Which screen shows.</summary>
public sealed partial class MenuController
{
    public UIContext m_uiContext;
    public bool m_comingFromGame;

    private SceneObject? pausePage;

    /// <summary>A switch from one screen to another is under way.</summary>
    public bool m_switchingContext;

    public void SwitchToUIContext(UIContext newContext, bool hidePrevious, Action? callOnSwitched, float delay)
    {
        m_uiContext = newContext;
        pausePage?.SetActive(newContext == UIContext.PAUSE);
        callOnSwitched?.Invoke();
    }

    /// <summary>Back to the main menu's context at once, every page hidden.</summary>
    public void HardDisableAllPages()
    {
        SwitchToUIContext(UIContext.MAIN_MENU, true, null, 0);
        m_gameState = GameState.MAIN_MENU;
        m_switchingContext = false;
    }

    public void DisplayOptions(bool show, bool force) { }
}
