namespace Velorn.Game.Player;

/// <summary>
/// Sets up the level when it starts: the player's place, his equipment, his settings, and the chapter's own
/// set-up.
/// </summary>
public sealed partial class Controls
{
    /// <summary>The player stands at his start. He meets no volumes before that.</summary>
    internal bool hasArrived;

    internal int currentDialogID;

    private static bool IsLaunchingNewGame => FrontEnd != null && Session.IsNewGame;

    private string SceneName => World.Scenes.Active.Name;

    private bool IsInMenuScene => World.Scenes.IsIn(GameScene.Menu);

    private void StartLevel()
    {
        Session.IsChangingLevel = PlayTimes.Current.AreFinal = false;
        PlayTimes.Current.MayResume = true;
        developerMode.End();
        hints.Clear();
        hints.RemoveHelpPage();
        health.Low = 34;
        TakeStoredOptions();
        // Load them first, because entering a level can save the times.
        PlayTimes.Current.LoadPlaying();
        // When a level starts without the menus, it needs a moment longer.
        CallLater(nameof(OnInitialized), Session.HadMenu ? 0.2f : 1);
        FrontEnd?.EnterGame();
        buttons.FindPause();
        ResumeCountingSeconds();

        ResetForLevel();
        defaultFarClipValue = view.Camera.FarPlane;
        FindParts();
        if (!IsInMenuScene)
            InitializeLevel();
        RestoreInventory();
        RestoreSoundSwitch();
        ShowHudOfLevel();
        RestoreSoulEffects();
        World.Input.CapturesPointer = true;
        InGameUIManager.m_reduceVolumeDuringDialogs = true;
        RestoreStrength();
        ApplySettings();
        DestroyPreviousCheckpoints();
        if (!IsLaunchingNewGame)
            RestoreAmmoFromSave();
        PlayTimes.Current.Load(IsInStory);
        if (Journey.Level.BeginsStory)
            gunController?.RefreshTaserColorSet();
        CheckAutoAimAchievementEligibility();
        SaveTimeValues();
        ShowTaserButton();
        if (Journey.HasLostPlace)
            FrontEnd?.NotifyLostPlace();
    }

    /// <summary>Resets the player: alive, healthy, standing still with empty hands.</summary>
    private void ResetForLevel()
    {
        dialogOnPause = control.IsPaused = false;
        belongings.HasTaser = belongings.IsTaserOut = belongings.HoldsCube = false;
        health.Lives = health.IsBarShown = true;
        currentDialogID = 0;
        health.BarSeconds = PlayerHealth.BarDuration;
        Time.Scale = 1;
        jetpack.Tank.Remaining = jetpack.Tank.Capacity = m_defaultJetpackDuration;
        health.Shown = health.Points = health.Full;
        finalMovement = Vector3.Zero;
        walk.TakeNormalSpeed();
        fingers.DivideScreen();
    }

    /// <summary>The level is ready: the player can move, and the sound effects fade in.</summary>
    internal void OnInitialized()
    {
        SetTazerInTutorialMode(false);
        hasArrived = InGameUIManager.sceneIsLoaded = true;
        m_initializing = false;
        World.Physics.Gravity = new Vector3(0, Gravity.WorldGravity, 0);
        if (Object.ActiveInHierarchy)
        {
            SetPreviousSFXVolume(GetDefaultSFXVolume());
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

    private static void TakeStoredOptions()
    {
        if (OptionsController.speedRunMode)
            Hud.UpdateLBDisplayFromMenu();
    }

    private void FindParts()
    {
        gun = view.Head.FindChild("Gun");
        gunController = gun?.Get<GunController>();
        gunLineRenderer ??= gunController?.laser;
        guiController = World.Find("GUI")?.Get<GUIController>();
        jetpack.Sounds = view.Head.FindChild("JetPackAudio");
    }

    private void RestoreInventory()
    {
        if (Journey.Loadout.HasFlag(Loadout.Taser))
            ActivateWeapon();
        else
            DeactivateGunNow();
        if (Journey.Loadout.HasFlag(Loadout.JetPack))
            ActivateJetPack(false, false);
        belongings.HasBlowTorch |= Journey.Loadout.HasFlag(Loadout.BlowTorch);
        RestoreSkill(GameProgress.HasSprint, ActivateSprint, DisableSprint);
        RestoreSkill(GameProgress.HasDodge, ActivateDodge, null);
        if (!GameProgress.IsNewGame.Value)
            currentDialogID = GameProgress.Dialog.Value;
    }

    private static void RestoreSkill(Saved<bool> skill, Action activate, Action? disable)
    {
        if (skill.Value)
        {
            activate();
            return;
        }
        skill.Value = false;
        disable?.Invoke();
    }

    private void RestoreSoundSwitch()
    {
        var isOn = GameSettings.Sound.Value;
        World.Sound.Volume = isOn ? 1 : 0;
        if (isOn)
            GameSettings.Sound.Value = true;
        else
            GameSettings.OldVolume.Value = 0;
    }

    private void ShowHudOfLevel()
    {
        health.IsBarShown = !IsLaunchingNewGame && !(Journey.Level.BeginsStory && Level.IsFirstRoom(Journey.Checkpoint));
        Hud.Init();
        if (soulEffects.HasOverlay)
            view.Camera.FieldOfView = GameSettings.FieldOfView.Value;
        DeleteWidgetFade();
    }

    private void RestoreStrength()
    {
        health.Points = health.Full;
        if (IsInStory && !Session.IsSingleChapter && !IsLaunchingNewGame)
        {
            RestoreHealthFromPreviousLevelSave();
            RestoreHealthFromSave();
        }
        health.Shown = health.Points;
        jetpack.Tank.Remaining = jetpack.Tank.Capacity;
        view.FieldOfView = view.Camera.FieldOfView;
    }

    private void ApplySettings()
    {
        SetPreviousSFXVolume(GetDefaultSFXVolume());
        aimAssist.Leave();
        view.TakeSensitivity();
        UpdateVolumesFromSave();
        // The effects fade in when the level is ready.
        loudness.SilenceEffects();
        Hud.EnterPauseMode(false);
        CheckMusicParameters();
        UpdateVideoSettingsFromSave();
    }

    public void UpdateVolumesFromSave() => VolumeSetting.ApplyAll(World);

    public void CheckMusicParameters()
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
