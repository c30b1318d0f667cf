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

    public GameState m_gameState;

    /// <summary>The menu is being entered from a level.</summary>
    public bool m_comingFromGame;

    public SceneObject? changeGPGProfileButton;

    /// <summary>Null in the boot scene, and in a level started without the front-end.</summary>
    public static MenuController? GetInstance() => m_instance.Exists() ? m_instance : null;

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    protected override void OnCreate()
    {
        IMenu.Current = m_instance = this;
        AddCommands();
        Object.KeepAcrossLoads();
        CheckSeason();
    }

    protected override void OnEnable() => World.Scenes.Loaded += OnLevelFinishedLoading;

    protected override void OnDisable() => World.Scenes.Loaded -= OnLevelFinishedLoading;

    protected override void OnDestroy()
    {
        // Nobody else would unblock the input.
        SoftInputAllowed();
        Session.IsLeaving = false;
    }
}
