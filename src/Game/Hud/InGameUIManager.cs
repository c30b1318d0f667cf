namespace Velorn.Game.Hud;

/// <summary>
/// The interface over the game: one object for the whole run, made on first use. Each of its elements has a
/// file of its own here, and one in <see cref="HudTemplate"/> for its look.
/// </summary>
public sealed partial class InGameUIManager : Component
{
    private const int FirstLevelScene = 2;

    private static InGameUIManager? instance;

    /// <summary>The scene is ready for play; queued dialogs wait for it.</summary>
    public static bool sceneIsLoaded;

    public static bool m_reduceVolumeDuringDialogs = true;

    /// <summary>The interface's own sounds; the second source is for what goes on under the others.</summary>
    public AudioSource m_uiAudioSource = null!;
    public AudioSource m_uiAudioSource2 = null!;

    private InputActionsSingleton hub = null!;

    /// <summary>Shown while developer mode is on.</summary>
    public SceneObject[] debugElements = [];

    public static InGameUIManager Instance =>
        KeptObject.FindOrCreate(ref instance, HudTemplate.Path, hud => hud.Init());

    protected override void OnEnable()
    {
        World.Scenes.Loaded += OnLevelFinishedLoading;
        World.Texts.Changed += OnLanguageChanged;
        // The hub follows the device too, and must know of a change before the prompts do.
        hub = InputActionsSingleton.Instance;
        hub.BindingsChanged += OnBindingsChanged;
        World.Input.Devices.ActiveChanged += OnDeviceChanged;
        World.Input.Devices.Detached += OnDeviceChanged;
        World.Texts.Changed += RefreshTexts;
    }

    protected override void OnDisable()
    {
        World.Scenes.Loaded -= OnLevelFinishedLoading;
        World.Texts.Changed -= OnLanguageChanged;
        hub.BindingsChanged -= OnBindingsChanged;
        World.Input.Devices.ActiveChanged -= OnDeviceChanged;
        World.Input.Devices.Detached -= OnDeviceChanged;
        World.Texts.Changed -= RefreshTexts;
    }

    protected override void OnFrame()
    {
        StepObjectives();
        StepSubtitles();
        StepReplay();
        StepFade();
        StepTimers();
        StepDeveloperKeys();
        StepBars();
        StepDialogs();
    }

    /// <summary>Everything in the world is where it will be seen.</summary>
    protected override void OnLateFrame()
    {
        PlaceInteractionSign();
        PlaceObjectiveMarkers();
        StepCrosshair();
    }

    /// <summary>Back to the first, hidden state of everything.</summary>
    public void Init()
    {
        HideElements();
        ResetDialogs(forgetsPlayed: false);
        m_reduceVolumeDuringDialogs = true;
        RestoreJumpHelpFromSave();
        UpdateScreenshotMode();
        UpdateSafeAreaMarker();
        RefreshTexts();
    }

    public void PrepareForNextLevel() => PrepareForQuickLoad();

    /// <summary>Before a level is loaded anew or left: nothing of it may show or sound on.</summary>
    public void PrepareForQuickLoad()
    {
        CancelAllCalls();
        HideElements();
        HideHintButton();
        HideIterationCount(true);
        HideCycleCount(true);
        ShowEventScore(false);
        HideWinEvent();
        ResetDialogs(forgetsPlayed: true);
        if (Controls.Instance is not { } player)
            return;
        if (player.m_currentReduceMusicRoutine != null)
            player.RestoreMusicVolume(100);
        if (player.m_currentReduceSFXRoutine != null)
        {
            player.AllowSFXToRestore();
            player.RestoreSFXVolume();
        }
    }

    /// <summary>What is written but not by a key of its own.</summary>
    private void RefreshTexts()
    {
        RefreshGlyphs();
        RefreshLocalizedStrings();
    }

    private void HideElements()
    {
        CancelNotifications();
        HideAllTutorials();
        ResetObjectives();
        RemoveKineBands();
        CancelShowStats();
        ResetBars();
        HideTimers(true);
        ShowSpeed(false);
        HideChapterDispaly();
        HideIntroText();
        HideContainmentWarning();
        HideRespawnHint();
        HideInteractionSign(true, false, false);
        InitJumpHelp();
        ShowMobileControls(false);
        m_pauseButton.SetActive(false);
        RemoveSavingGameIcon();
    }

    private void OnLanguageChanged()
    {
        UpdateSubtitleLanguage();
        UpdateObjectivesLanguage();
        UpdateTutorials();
    }

    private void OnLevelFinishedLoading(SceneEntry scene)
    {
        InitJumpHelp();
        sceneIsLoaded = true;
    }
}
