namespace Velorn.Game.FrontEnd;

/// <summary>The front-end: menus, pause, scene changes. One object, kept from the first menu on.</summary>
public sealed partial class MenuController : Component
{
    public const int memoriesChapterNumber = 4;
    public const int freedomChapterNumber = 5;
    public const int treeEndingChapterNumber = 6;
    public const int bonusChapterNumber = 7;
    public const int halloweenLevelID = 8;
    public const int xmasLevelID = 9;

    public static readonly bool m_demo = false;
    public static readonly bool m_alphaBuild = true;
    public static readonly bool isAndroidHDEdition = false;

    private static MenuController? m_instance;

    /// <summary>True until the front-end has been started in the menu scene.</summary>
    public static bool HotChapterLoad = true;

    /// <summary>Developer mode.</summary>
    public static bool DebugMode;

    public static bool isInLevelEditor;
    public static bool returningToMainMenu;

    public GameState m_gameState;
    public bool m_isLaunchingNewGame;
    public bool m_inChapterMode;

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

    protected override void OnCreate()
    {
        InputAuthorized = true;
        pausePage = PausePage.Build(Object);
        World.Scenes.Loaded += OnLevelFinishedLoading;
    }

    protected override void OnDestroy() => World.Scenes.Loaded -= OnLevelFinishedLoading;

    protected override void OnFrame() => HandlePause();

    public void SetIsInChapterMode(bool state) => m_inChapterMode = state;

    /// <summary>The game was finished at least once.</summary>
    public bool GameFinishedOnce() =>
        VelornSave.HasKey("Game_Finished") || VelornSave.GetBool("Finished_Chapter4_AtLeastOnce", false, true);

    /// <summary>The player's birth year is known.</summary>
    public bool HasBirthdate() => VelornSave.HasKey("Player_Birth_Year");

    public static void SetHalloweenUnlocked(bool newState) => VelornSave.SaveKey("Halloween_Unlocked", newState, true);

    public static void SetXMasUnlocked(bool newState) => VelornSave.SaveKey("XMAS_Unlocked", newState, true);

    /// <summary>Runs a menu command.</summary>
    public void ButtonPressed(ButtonController.Type type, AudioClip? soundToPlay) { }
}
