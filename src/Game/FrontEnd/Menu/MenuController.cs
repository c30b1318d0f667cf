namespace Velorn.Game.FrontEnd;

/// <summary>
/// The menus, from the first one on until the program ends. One page is open, and perhaps a question over it: <see cref="MenuPages"/> and
/// <see cref="Questions"/> know which, and whoever wants another asks them. <see cref="MenuKeys"/> knows what was pressed and not answered yet,
/// <see cref="MenuGate"/> who keeps input closed, and <see cref="LevelLoading"/> brings the next level. Here are the buttons' commands, and how
/// a game is started, restarted and left.
/// </summary>
public sealed partial class MenuController : Component, IMenu, IAccountMenu
{
    private static MenuController? m_instance;

    public readonly MenuPages pages;
    public readonly MenuItems items;
    public readonly Questions questions;
    public readonly MenuKeys keys;
    public readonly LevelLoading loading;

    /// <summary>What the gallery gives, shown over the game.</summary>
    public RewardView rewards = null!;

    public GameState m_gameState;

    /// <summary>The menu is being entered from a level.</summary>
    public bool m_comingFromGame;

    public MenuController()
    {
        (pages, items, questions) = (new MenuPages(this), new MenuItems(this), new Questions(this));
        (keys, loading) = (new MenuKeys(this), new LevelLoading(this));
    }

    /// <summary>Null in the boot scene, and in a level started without the front-end.</summary>
    public static MenuController? GetInstance() => m_instance.Exists() ? m_instance : null;

    /// <summary>The context of the question, or else of the page.</summary>
    public UIContext m_uiContext => questions.Context ?? pages.Current;

    /// <summary>No page is open, or the last one is closing.</summary>
    public bool HasNoOpenPage => !rewards.IsOpen && (m_uiContext is UIContext.NONE or UIContext.LOADING || pages.IsClosing);

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    /// <summary>A page of the main menu stands still, and nothing is asked: a notice would be seen.</summary>
    public bool IsAtRest => m_gameState == GameState.MAIN_MENU && !Session.IsLeaving && !pages.IsSwitching && !PleaseWaitDisplayed
        && pages.InFront is { Object.Active: true };

    protected override void OnCreate()
    {
        IMenu.Current = m_instance = this;
        AddCommands();
        Object.KeepAcrossLoads();
        SeasonChoice.Check();
    }

    /// <summary>Hides all pages at once and returns to the main menu's context.</summary>
    public void HardDisableAllPages()
    {
        pages.CancelSwitch();
        loading.Cancel();
        questions.Forget();
        pages.HideAllNow();
        m_gameState = GameState.MAIN_MENU;
        keys.Forget();
    }

    protected override void OnFrame()
    {
        questions.TellWaiting();
        keys.Answer();
    }

    protected override void OnEnable() => World.Scenes.Loaded += OnLevelFinishedLoading;

    protected override void OnDisable() => World.Scenes.Loaded -= OnLevelFinishedLoading;

    protected override void OnDestroy()
    {
        MenuGate.Open(ClosedBy.Switch | ClosedBy.Leaving);
        Session.IsLeaving = false;
    }
}
