namespace Velorn.Game.FrontEnd;

/// <summary>
/// The front-end: menus, pause, changes of scene, and the rules of starting, resuming and leaving a game. One
/// object, kept from the first menu on. Its pages are classes of their own; what a press of a button does stands in
/// the table of <c>MenuController.Commands.cs</c>.
/// </summary>
public sealed partial class MenuController : Component
{
    public static readonly bool m_demo = false;

    private static MenuController? m_instance;

    /// <summary>True until the front-end has been started in the menu scene.</summary>
    public static bool HotChapterLoad = true;

    /// <summary>Developer mode.</summary>
    public static bool DebugMode;

    /// <summary>Nothing of the interface shows, for pictures.</summary>
    public static bool ScreenshotMode;

    public static bool isInLevelEditor;

    /// <summary>A return to the menu or the title is under way.</summary>
    public static bool returningToMainMenu;

    public GameState m_gameState;

    /// <summary>The menu scene is being entered from a level.</summary>
    public bool m_comingFromGame;

    /// <summary>Set in the scene: a developer build.</summary>
    public bool m_debug;

    public SceneObject? changeGPGProfileButton;

    /// <summary>The front-end, or none in the boot scene and in a scene started without it.</summary>
    public static MenuController? GetInstance()
    {
        if (!m_instance.Exists())
            m_instance = World.Current.First<MenuController>();
        return m_instance;
    }

    public bool IsInPauseMenu() => m_gameState == GameState.PAUSE;

    protected override void OnCreate()
    {
        m_instance = this;
        AddCommands();
        Object.KeepAcrossLoads();
        CheckSeason();
    }

    protected override void OnEnable() => World.Scenes.Loaded += OnLevelFinishedLoading;

    protected override void OnDisable() => World.Scenes.Loaded -= OnLevelFinishedLoading;

    protected override void OnDestroy()
    {
        // Nobody is left to open it.
        SoftInputAllowed();
        returningToMainMenu = false;
    }
}
