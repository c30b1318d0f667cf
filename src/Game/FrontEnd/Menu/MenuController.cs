namespace Velorn.Game.FrontEnd;

/// <summary>
/// The front-end: menus, pause, loading of scenes, and starting, resuming and leaving a game. One
/// object, kept from the first menu on. Pages are classes of their own; the buttons' commands are in
/// <c>MenuController.Commands.cs</c>.
/// </summary>
public sealed partial class MenuController : Component, IMenu, IAccountMenu
{
    private static MenuController? m_instance;

    /// <summary>True until the menu has been started once.</summary>
    public static bool HotChapterLoad
    {
        get => !Session.HadMenu;
        set => Session.HadMenu = !value;
    }

    /// <summary>Developer mode.</summary>
    public static bool DebugMode
    {
        get => Session.IsDeveloping;
        set => Session.IsDeveloping = value;
    }

    /// <summary>Hides the interface, for screenshots.</summary>
    public static bool ScreenshotMode
    {
        get => Session.HidesInterface;
        set => Session.HidesInterface = value;
    }

    /// <summary>One page is open, and perhaps a question over it.</summary>
    public readonly MenuPages pages;
    public readonly MenuItems items;
    public readonly Questions questions;
    public readonly MenuKeys keys;
    public readonly LevelLoading loading;
    private readonly MenuMusic music;

    public GameState m_gameState;

    /// <summary>The menu is being entered from a level.</summary>
    public bool m_comingFromGame;

    public SceneObject? changeGPGProfileButton;

    public MenuController()
    {
        (pages, items, questions) = (new MenuPages(this), new MenuItems(this), new Questions(this));
        (keys, loading, music) = (new MenuKeys(this), new LevelLoading(this), new MenuMusic(this));
    }

    /// <summary>Null in the boot scene, and in a level started without the front-end.</summary>
    public static MenuController? GetInstance() => m_instance.Exists() ? m_instance : null;

    /// <summary>The context of the question, or else of the page.</summary>
    public UIContext m_uiContext => questions.Context ?? pages.Current;

    /// <summary>No page is open, or the last one is closing.</summary>
    public bool HasNoOpenPage => !showingWallpaper && (m_uiContext is UIContext.NONE or UIContext.LOADING || pages.IsClosing);

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    protected override void OnCreate()
    {
        IMenu.Current = m_instance = this;
        AddCommands();
        Object.KeepAcrossLoads();
        CheckSeason();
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

    protected override void OnFrame() => keys.Answer();

    protected override void OnEnable() => World.Scenes.Loaded += OnLevelFinishedLoading;

    protected override void OnDisable() => World.Scenes.Loaded -= OnLevelFinishedLoading;

    protected override void OnDestroy()
    {
        MenuGate.Open(ClosedBy.Switch | ClosedBy.Leaving);
        Session.IsLeaving = false;
    }
}
