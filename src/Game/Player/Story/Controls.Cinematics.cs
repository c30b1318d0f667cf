namespace Velorn.Game.Player;

/// <summary>Cinematics and mini-games take control from the player for a while.</summary>
public sealed partial class Controls
{
    public SceneObject? currentlyPlayingKinematic;
    public Routine? skippingCutsceneRoutine;
    public Camera? minigameCamera;
    public SceneObject? finalTree;
    public SceneObject? m_showTreeKine;

    private KineScript? PlayingCinematic =>
        currentlyPlayingKinematic.Exists() ? currentlyPlayingKinematic.Get<KineScript>() : null;

    /// <summary>Called when a cinematic starts. Ignored if it doesn't run, because then nothing would end it.</summary>
    public void PlayKinematic(SceneObject? kinematic)
    {
        var script = kinematic?.Get<KineScript>();
        if (inKinematic || script is { playing: false })
            return;
        StopCountingSeconds();
        TakeControl(HeldBy.Cinematic);
        pauseButtonAllowed = false;
        ShowPauseButton(false);
        currentlyPlayingKinematic = kinematic;
        if (OptionsController.disableCutscenes && script is { skippable: true })
        {
            GiveControl(HeldBy.CameraFlight);
            SkipCurrentCutscene();
        }
        else
        {
            HideHudForCinematic();
            DropInputRequests();
            StopZeroGBoost();
            StopAllMovement();
        }
        if (OptionsController.speedRunMode)
            Hud.ShowTimersOnly(0.2f, 5);
    }

    private static void HideHudForCinematic()
    {
        Hud.ShowFuelBar(false, 0, 0);
        Hud.ShowHealthBar(false, false);
        Hud.ShowJumpHelp(false, false);
        Hud.ShowMobileControls(false);
        Hud.HideInteractionSign(false, true, false);
        Hud.HideAllTutorials();
    }

    public void SkipCurrentCutscene()
    {
        if (skippingCutsceneRoutine is { IsDone: false })
            return;
        skippingCutsceneRoutine = StartRoutine(SkipCutscene());
    }

    /// <summary>Ends the cinematic early and sends its remaining events.</summary>
    private IEnumerator<Wait> SkipCutscene()
    {
        if (!inKinematic || inCameraTransition
            || PlayingCinematic is not { playing: true, skippable: true, requestedToSkip: false } cinematic)
            yield break;
        CancelAllFades();
        guiController?.CancelAllFades();
        Hud.CancelAllFades();
        if (OptionsController.disableCutscenes)
            yield return Wait.Seconds(0.1f);
        // It may have ended by itself meanwhile.
        if (!cinematic.Exists() || !cinematic.playing || PlayingCinematic != cinematic)
            yield break;
        cinematic.requestedToSkip = true;
        // Its end may start another one, to be skipped as well.
        skippingCutsceneRoutine = null;
        cinematic.FireRemainingEvents();
        cinematic.CancelCurrentPlaying();
    }

    /// <summary>Moves the player to a place at once, looking in its direction.</summary>
    public void MoveTo(SceneObject place)
    {
        player.Position = place.Position;
        player.Rotation = Angles.FromEuler(0, place.WorldAngles.Y, 0);
        view.Yaw = place.WorldAngles.Y;
        view.Pitch = 0;
    }

    /// <summary>Places the player so that his view matches a camera's picture.</summary>
    public void LookOnFrom(Vector3 eye, Quaternion rotation)
    {
        player.Rotation = Angles.FromEuler(0, Angles.ToEuler(rotation).Y, 0);
        gameCamera.LocalRotation = Angles.FromEuler(Angles.ToEuler(rotation).X, 0, 0);
        player.Position += eye - gameCamera.Position;
        AdjustYawPitchBasedOnCurrent();
    }

    /// <summary>No cinematic holds the player, or it is one that his settings skip.</summary>
    public bool NotInCutsceneOrIsSkipped() => !inKinematic && !inCameraTransition
        || OptionsController.disableCutscenes && PlayingCinematic is { skippable: true };

    public void SetInMinigame(bool state)
    {
        if (state)
            TakeControl(HeldBy.MiniGame);
        else
            GiveControl(HeldBy.MiniGame);
        if (!minigameCamera.Exists())
            minigameCamera = World.Find("2DGUI/Camera")?.Get<Camera>();
        if (minigameCamera.Exists())
            minigameCamera.Enabled = state;
        if (state)
            EnterMinigame();
        else
            LeaveMinigame();
    }

    private void EnterMinigame()
    {
        Hud.ShowFuelBar(false, 0, 0);
        Hud.ShowHealthBar(false, false);
        Hud.ShowSpeed(false);
        StopAllMovement();
        Hud.ShowJumpHelp(false, false);
        Hud.ShowMobileControls(false);
        fingers.LetGo();
        ForceHideTaser();
    }

    private void LeaveMinigame()
    {
        Hud.ShowJumpHelp(true, false);
        Hud.ShowMobileControls(true);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        if (HealthBelowThreshold())
            OnHasLowHealth();
        MenuController.ShowCursor(false);
    }

    /// <summary>If the jump key is held when a cinematic ends, the jetpack goes on.</summary>
    public void CheckInputAfterKine()
    {
        if (inputActionsSingleton.Exists() && Actions.Jump.IsHeld && hasJetPack && !jetpack.IsThrusting)
            jetpack.IsAskedFor = true;
    }

    internal void StartIntro()
    {
        TakeControl(HeldBy.Intro);
        if (FrontEnd?.GameFinishedOnce() != true)
        {
            Hud.jumpHelpAuthorized = false;
            Hud.SaveJumpHelpAuthorizedState();
        }
        Hud.ShowMobileControls(false);
        Hud.ShowJumpHelp(false, false);
        ShowIntroBlackScreen();
        CallLater(nameof(RemoveIntroBlackScreen), 7);
        PlayDialog(["Dialog_0", "Dialog_00", "Dialog_01", "Dialog_02", "Dialog_03"], 0, true, false);
        CallLater(nameof(ShowMovingTutorial), 17);
        if (!GameProgress.Round.IsSet)
            return;
        CallLater(nameof(ShowCycleCount), 8);
        CallLater(nameof(HideCycleCount), 11);
    }

    public void ShowIntroBlackScreen()
    {
        StartWidgetFadeOut(0.1f, true);
        Hud.ShowIntroText();
    }

    internal void RemoveIntroBlackScreen()
    {
        RemoveWidgetFadeOut(3);
        Hud.HideIntroText();
        gameCamera.Get<CameraBumps>()?.ResetEverything();
    }

    internal void ShowFinalTree()
    {
        if (!finalTree.Exists() || finalTree.ActiveInHierarchy)
            return;
        finalTree.SetActive(true);
        if (finalTree.FindChild("Holder")?.Get<Animator>() is not { } growth)
            return;
        growth.Enabled = false;
        growth.Enabled = true;
    }

    public void LeaveMinigameAndShowTree()
    {
        SetInMinigame(false);
        if (!m_showTreeKine.Exists())
            return;
        if (m_showTreeKine.Get<KineScript>() is { } cinematic && !cinematic.GetPlayed())
            cinematic.Play();
        CallLater(nameof(ShowFinalTree), 2);
    }
}
