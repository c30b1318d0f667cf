namespace Velorn.Game.Player;

/// <summary>How a level starts, in four phases: the player's place, his belongings, his settings, the HUD.</summary>
public sealed partial class Controls
{
    /// <summary>Seconds after a chapter's title in which nothing is told of the chapter before.</summary>
    private const float QuietOpening = 8;

    /// <summary>What a death has brought is told when her words and the counters have gone.</summary>
    private const float QuietWaking = 6;

    /// <summary>The player stands at his start. He meets no volumes before that.</summary>
    internal bool hasArrived;

    internal int currentDialogID;

    internal static bool IsLaunchingNewGame => FrontEnd != null && Session.IsNewGame;

    private string SceneName => World.Scenes.Active.Name;

    private bool IsInMenuScene => World.Scenes.IsIn(GameScene.Menu);

    private void StartLevel()
    {
        // When a level starts without the menus, it needs a moment longer.
        CallLater(nameof(OnInitialized), Session.HadMenu ? 0.2f : 1);
        TakePlace();
        TakeBelongings();
        TakeSettings();
        BeginHud();
        if (Journey.HasLostPlace)
            FrontEnd?.NotifyLostPlace(Journey.IsSaveKept);
    }

    /// <summary>He stands where the journey goes on: alive, free, and with empty hands.</summary>
    private void TakePlace()
    {
        var times = PlayTimes.Current;
        Session.IsChangingLevel = times.AreFinal = false;
        times.MayResume = true;
        // Load them first, because entering a level can save the times.
        times.LoadPlaying();
        FrontEnd?.EnterGame();
        times.Resume();
        developerMode.End();
        hints.Clear();
        hints.RemoveHelpPage();
        FindParts();
        dialogOnPause = control.IsPaused = belongings.HoldsCube = false;
        World.Input.CapturesPointer = true;
        Time.Scale = 1;
        finalMovement = Vector3.Zero;
        walk.TakeNormalSpeed();
        fingers.DivideScreen();
        health.Begin(Journey);

        if (!IsInMenuScene)
            InitializeLevel();
        DestroyPreviousCheckpoints();
        times.Load(IsInStory);
        SaveTimeValues();
    }

    /// <summary>What the journey has given to him, and taken from him.</summary>
    private void TakeBelongings()
    {
        BeginTaser();
        jetpack.Begin(Journey);
        belongings.HasBlowTorch |= Journey.Loadout.HasFlag(Loadout.BlowTorch);
        RestoreSkill(GameProgress.HasSprint, ActivateSprint, DisableSprint);
        RestoreSkill(GameProgress.HasDodge, ActivateDodge, DisableDodge);
        currentDialogID = GameProgress.IsNewGame.Value ? 0 : GameProgress.Dialog.Value;
        soulEffects.IsActive = false;
        if (Journey.Loadout.HasFlag(Loadout.SoulEffects))
            StartRoutine(soulEffects.Restore());
    }

    private void TakeSettings()
    {
        loudness.Begin();
        BeginMusic();
        aimAssist.Leave();
        CheckAutoAimAchievementEligibility();
        view.TakeSensitivity();
        defaultFarClipValue = view.Camera.FarPlane;
        if (soulEffects.HasOverlay)
            view.Camera.FieldOfView = GameSettings.FieldOfView.Value;
        UpdateVideoSettingsFromSave();
    }

    private void BeginHud()
    {
        if (OptionsController.speedRunMode)
            Hud.UpdateLBDisplayFromMenu();
        buttons.FindPause();
        Hud.Init();
        Hud.achievementCard.Hold(Respawn.ComesFromDeath ? QuietWaking : !IsInMenuScene && Level.IsFirstRoom(Journey.Checkpoint) ? QuietOpening : 0);
        ScreenFade.ClearForLevel();
        if (Journey.Level.Start.HasFlag(Loadout.SoulEffects) && !Journey.Loadout.HasFlag(Loadout.SoulEffects))
            SoulEffects.ReturnTouchHelp();
        Hud.EnterPauseMode(false);
        if (OptionsController.speedRunMode)
            Hud.ShowStats(1, 5, false);
        ShowTaserButton();
    }

    /// <summary>The level is ready: the player can move, and the sound effects fade in.</summary>
    internal void OnInitialized()
    {
        hasArrived = InGameUIManager.sceneIsLoaded = true;
        m_initializing = false;
        World.Physics.Gravity = new Vector3(0, Gravity.WorldGravity, 0);
        if (Object.ActiveInHierarchy)
        {
            loudness.FullEffects = Loudness.SavedEffects;
            loudness.SilenceEffects();
            CancelCalls(nameof(AllowSFXToRestore));
            CallLater(nameof(AllowSFXToRestore), 1.3f);
        }
    }

    /// <summary>Lets everything that a save may change store its initial state.</summary>
    public void InitializeSaveObjectsAfterLevelLoad()
    {
        foreach (var one in World.All<IRemembersStart>(includeInactive: true))
            one.FirstInitAfterLevelLoad();
    }

    private void FindParts()
    {
        gunController = view.Head.FindChild("Gun")?.Get<GunController>();
        guiController = World.Find("GUI")?.Get<GUIController>();
    }

    private static void RestoreSkill(Saved<bool> skill, Action activate, Action disable)
    {
        if (skill.Value)
        {
            activate();
            return;
        }
        skill.Value = false;
        disable();
    }

    private void BeginMusic()
    {
        MusicManager.Instance.Init();
        MusicManager.Instance.SetCurrentLevelNormalMusic(m_levelNormalMusicClip, 1.5f, false);
        MusicManager.Instance.m_currentLevelDynamicMusicClip = m_levelDynamicClip;
    }

    private void ShowTaserButton()
    {
        buttons.WantsTaserUp |= DeviceInUse.IsTouch;
        if (!belongings.IsTaserOut || DeviceInUse.ReplacesTouch)
        {
            Hud.HideTaserHideButton();
            return;
        }
        Hud.ShowTaserHideButton();
        Hud.SetTaserHideButtonVisual(true);
    }

    public bool IsPlayingNewGamePlus() => GameProgress.IsNewGamePlus.Value;
}
