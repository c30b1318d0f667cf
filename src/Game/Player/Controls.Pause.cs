/*
 * Stops and restarts the game through SetPause, which sets control.IsPaused first and then runs
 * one of two mirrored halves. What PauseGame takes away (the scene's listener, Enabled, time,
 * effects and music, subtitles, the pointer and the HeldBy.Pause hold) ResumeGame gives back, so a
 * step added to one usually needs its counterpart in the other. OnFocus does not pause on its own:
 * on losing focus it presses the front-end's pause button, and on regaining it shows the
 * statistics.
 */
namespace Velorn.Game.Player;

/// <summary>Pausing, resuming, and losing the window's focus, as the front-end asks for it.</summary>
public sealed partial class Controls
{
    public bool speedRunModeBeforePause;

    internal bool dialogOnPause;

    /// <summary>The next press of "show stats" is swallowed while the taser is held.</summary>
    internal bool isInitialShowStats = true;

    public void SetPause(bool newPause)
    {
        Log.Info("Set Pause: " + newPause);
        control.IsPaused = newPause;
        if (newPause)
            PauseGame();
        else
            ResumeGame();
    }

    private void PauseGame()
    {
        StopRunningAndFlying();
        DropInputRequests();
        HearFrom(musicManager: true);
        // Kept for ResumeGame, which compares it with the option as the pause menu left it.
        speedRunModeBeforePause = OptionsController.speedRunMode;
        PlayTimes.Current.Stop();
        SaveTimeValues();
        Utils.instance?.StopRumble();
        CancelCalls(nameof(ShowMobileControlsNow));
        Enabled = false;
        view.Rest();
        Hud.ShowTouchControls(false);
        Hud.OnPauseGame();
        buttons.ShowPause(false);
        Time.Scale = 0;
        loudness.SilenceEffects();
        loudness.LowerMusic(SoundLevels.FromSlider(0.05f), 0, 1);
        dialogOnPause = Hud.lastInGameDialogWasPlaying = Loudness.IsDialogSpoken;
        if (dialogOnPause)
            Hud.PauseDialog(true);
        Hud.subtitles.Pause(true);
        if (!DeviceInUse.IsKeyboardOrController)
            World.Input.CapturesPointer = false;
        control.Take(HeldBy.Pause);
        guiController?.movementJoystick.SoftReset();
        guiController?.cameraJoystick.SoftReset();
        fingers.LetGo();
    }

    private void ResumeGame()
    {
        // It goes on in the pause menu, but not in the game.
        if (Hud.speech.IsReplay)
            Hud.InterruptRecording();
        DropInputRequests();
        // Comes after DropInputRequests, whose Forget would otherwise wipe what is remembered
        // here.
        jumpKey.RememberHeld();
        HearFrom(musicManager: false);
        Enabled = true;
        // While a cinematic is watched the play time stays stopped, unless cutscenes are disabled
        // and this one has been asked to skip; a chapter change keeps it stopped in either case.
        if (!isLoadingNextChapter && (!control.IsWatching || OptionsController.disableCutscenes
            && cinematics.Object?.Get<KineScript>() is { requestedToSkip: true }))
            PlayTimes.Current.Resume();
        Time.Scale = 1;
        if (!Session.IsLeaving)
        {
            RestoreSoundAfterPause();
            Hud.subtitles.Pause(false);
        }
        jetpack.CutOff();
        if (!control.IsInMiniGame || DeviceInUse.IsKeyboardOrController)
            World.Input.CapturesPointer = true;
        control.Give(HeldBy.Pause);
        Highlight.Clear();
        Hud.OnResumeGame();
        if (speedRunModeBeforePause != OptionsController.speedRunMode)
            OnNewSpeedrunModeChangedNowInGame();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused)
        {
            PlayTimes.Current.SavePlaying();
            var isFinale = Journey.Level.IsContinuation && control.IsWatching;
            // Asks for a pause just when none is in force or under way, leaves a watched
            // continuation cinematic running, and does nothing without a front-end.
            if (!control.IsPaused && !isFinale && FrontEnd is { IsPausing: false } frontEnd)
                frontEnd.PauseButtonPressed();
        }
        // Runs on losing and on gaining focus, so a run or thrust begun before the switch does not
        // go on after it.
        StopRunningAndFlying();
        jumpKey.Forget();
        if (!focused || control.IsInMiniGame || control.IsWatching || !health.IsAlive)
            return;
        Hud.CancelShowStats();
        Hud.ShowStats(0.2f, 5, false);
        isInitialShowStats = true;
    }

    private void StopRunningAndFlying()
    {
        posture.ForgetRunning();
        StopSprintSound(true);
        CancelAnyZeroGMovements();
        jetpack.CutOff();
    }

    internal void DropInputRequests()
    {
        jumpKey.Forget();
        jetpack.Forget();
        buttons.IsJumpHeld = false;
    }

    private void HearFrom(bool musicManager)
    {
        MusicManager.Instance.SetAudioListenerState(musicManager);
        if (view.Head.Exists() && view.Head.Get<AudioListener>() is { } ears)
            ears.Enabled = !musicManager;
    }
}
