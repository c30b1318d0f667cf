namespace Velorn.Game.Hud;

/// <summary>
/// The HUD: one object for the whole run, created on first use. It shows. What is to do, what is said and what is news is decided by
/// the objects named below, each in a file of its own: whoever wonders why something comes, stays or goes begins there. Beside this
/// file is what is only switched on and off, and each part of <see cref="HudTemplate"/> builds a look.
/// </summary>
public sealed partial class InGameUIManager : Component
{
    private const int FirstLevelScene = 2;

    private static InGameUIManager? instance;

    /// <summary>The scene is ready. Queued dialogs wait for this.</summary>
    public static bool sceneIsLoaded;

    public static bool m_reduceVolumeDuringDialogs = true;

    /// <summary>Interface sounds; the second source is for looping ones.</summary>
    public AudioSource m_uiAudioSource = null!;
    public AudioSource m_uiAudioSource2 = null!;

    // What is to do.
    public readonly TaskList tasks;
    public readonly TaskMarkers taskMarkers;
    public readonly PlaceTask placeTask;
    public readonly Prompt prompt;

    // What is said.
    public readonly Speech speech;
    public readonly Subtitles subtitles;

    // What is news.
    public readonly Notices notices;
    public readonly AchievementCard achievementCard;

    /// <summary>Something in a place where all is white, once the player is there. As long as it exists, words are dark.</summary>
    public SceneObject? whitePlace;

    private InputActionsSingleton hub = null!;

    /// <summary>Visible in developer mode.</summary>
    public SceneObject[] debugElements = [];

    public InGameUIManager()
    {
        tasks = new TaskList(this);
        taskMarkers = new TaskMarkers(this);
        placeTask = new PlaceTask(this);
        prompt = new Prompt(this);
        speech = new Speech(this);
        subtitles = new Subtitles(this);
        notices = new Notices(this);
        achievementCard = new AchievementCard(this);
    }

    public static InGameUIManager Instance =>
        KeptObject.FindOrCreate(ref instance, HudTemplate.Path, hud => hud.Init());

    protected override void OnEnable()
    {
        World.Scenes.Loaded += OnLevelFinishedLoading;
        World.Texts.Changed += OnLanguageChanged;
        // The input hub must handle a change of device before the prompts do.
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
        placeTask.Step();
        tasks.Step();
        StepTutorials();
        subtitles.Step(speech.IsPaused, speech.GoesOn);
        StepFade();
        StepTimers();
        StepDeveloperKeys();
        StepBars();
        speech.Step();
        achievementCard.Step();
    }

    /// <summary>In the late frame, when everything in the world has its final position.</summary>
    protected override void OnLateFrame()
    {
        prompt.Follow();
        taskMarkers.Step();
        PlacePointers();
        StepCrosshair();
    }

    /// <summary>Resets all elements to their hidden state.</summary>
    public void Init()
    {
        HideElements();
        speech.Reset(forgetsSaid: false);
        m_reduceVolumeDuringDialogs = true;
        RestoreJumpHelpFromSave();
        UpdateScreenshotMode();
        UpdateSafeAreaMarker();
        RefreshTexts();
    }

    public void PrepareForNextLevel() => PrepareForQuickLoad();

    /// <summary>Hides and silences everything before a level is loaded or left.</summary>
    public void PrepareForQuickLoad()
    {
        CancelAllCalls();
        HideElements();
        HideHintButton();
        HideIterationCount(true);
        HideCycleCount(true);
        ShowEventScore(false);
        HideWinEvent();
        speech.Reset(forgetsSaid: true);
        // A finished chapter stays silent until the next one begins.
        if (Loudness.Instance is not { } loudness || Session.IsChangingLevel)
            return;
        if (loudness.MusicIsLowered != null)
            loudness.RestoreMusic(100);
        if (loudness.EffectsAreLowered != null)
        {
            loudness.AllowEffects();
            loudness.RestoreEffects();
        }
    }

    /// <summary>Texts that are composed and so do not update by themselves.</summary>
    private void RefreshTexts()
    {
        RefreshGlyphs();
        RefreshLocalizedStrings();
    }

    private void HideElements()
    {
        notices.Cancel();
        HideAllTutorials();
        tasks.Reset();
        placeTask.Reset();
        taskMarkers.RemoveAll();
        RemoveKineBands();
        CancelShowStats();
        ResetBars();
        HideTimers(true);
        ShowSpeed(false);
        HideChapterDispaly();
        RemoveAnnouncement();
        HideIntroText();
        HideContainmentWarning();
        HideRespawnHint();
        prompt.Hide(atOnce: true);
        InitJumpHelp();
        ShowMobileControls(false);
        m_pauseButton.SetActive(false);
        RemoveSavingGameIcon();
    }

    private void OnLanguageChanged()
    {
        subtitles.RefreshText();
        tasks.RefreshTexts();
        prompt.RefreshText();
        UpdateTutorials();
        WriteChapterText();
    }

    private void OnLevelFinishedLoading(SceneEntry scene)
    {
        InitJumpHelp();
        // The level went on for a moment while it was left.
        if (World.Scenes.IsIn(GameScene.Menu))
        {
            HideChapterDispaly();
            achievementCard.EndLastingHold();
            notices.LeaveLevel();
        }
        sceneIsLoaded = true;
    }
}
