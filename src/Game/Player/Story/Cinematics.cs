namespace Velorn.Game.Player;

/// <summary>The cinematic that plays, and skipping it.</summary>
internal sealed class Cinematics(Controls player)
{
    /// <summary>The object of the cinematic that plays.</summary>
    public SceneObject? Object;
    public Routine? Skipping;

    /// <summary>Set while a film runs that follows the last cinematic: how it is skipped.</summary>
    public Action? SkipFilm;

    /// <summary>Whether the camera for the player's hands was on before a cinematic took over.</summary>
    private bool showsHands;

    /// <summary>Those of the player in the loaded level, or null when there is none.</summary>
    public static Cinematics? Instance => Controls.Instance?.cinematics;

    private static InGameUIManager Hud => Controls.Hud;

    private KineScript? Playing => Object.Exists() ? Object.Get<KineScript>() : null;

    /// <summary>In speed-run mode, skippable cinematics don't stop the player.</summary>
    private bool RunsOn => OptionsController.speedRunMode && Object?.Get<KineScript>() is { skippable: true };

    /// <summary>Called when a cinematic starts. Ignored if it doesn't run, because then nothing would end it.</summary>
    public void Play(SceneObject? kinematic)
    {
        var script = kinematic?.Get<KineScript>();
        if (player.control.IsInCinematic || script is { playing: false })
            return;
        PlayTimes.Current.Stop();
        player.control.Take(HeldBy.Cinematic);
        player.buttons.AllowPause(false);
        Object = kinematic;
        if (OptionsController.disableCutscenes && script is { skippable: true })
        {
            player.control.Give(HeldBy.CameraFlight);
            Skip();
        }
        else
        {
            HideHud();
            player.DropInputRequests();
            player.StopZeroGBoost();
            player.StopAllMovement();
        }
        if (OptionsController.speedRunMode)
            Hud.ShowTimersOnly(0.2f, 5);
    }

    private static void HideHud()
    {
        Hud.ShowFuelBar(false, 0, 0);
        Hud.ShowHealthBar(false, false);
        Hud.ShowTouchControls(false);
        Hud.HideInteractionSign(hasSound: true);
        Hud.HideAllTutorials();
    }

    public void Skip()
    {
        if (SkipFilm != null)
        {
            SkipFilm();
            return;
        }
        if (Playing == null && player.soulEffects.IsBeginning)
            player.soulEffects.WakeNow();
        if (Skipping is { IsDone: false })
            return;
        Skipping = player.StartRoutine(SkipSteps());
    }

    /// <summary>After a skipped one has ended: what follows at once is the same film to whoever skips it, so it does not even flash up.</summary>
    public void SkipOn()
    {
        if (Playing is { playing: true, skippable: true, FadesBack: true })
            player.guiController?.GoDark();
        Skip();
    }

    /// <summary>Ends the cinematic early and sends its remaining events.</summary>
    private IEnumerator<Wait> SkipSteps()
    {
        if (!player.control.IsInCinematic || player.control.IsInCameraFlight
            || Playing is not { playing: true, skippable: true, requestedToSkip: false } cinematic)
            yield break;
        ScreenFade.Clear();
        Hud.CancelAllFades();
        // Where it is dark and stays so for a moment, the level would flash up. After his fall the player already wakes in the dark.
        if (!cinematic.FadesBack && !player.soulEffects.IsBeginning)
            player.guiController?.CancelAllFades();
        if (OptionsController.disableCutscenes)
            yield return Wait.Seconds(0.1f);
        // It may have ended by itself meanwhile.
        if (!cinematic.Exists() || !cinematic.playing || Playing != cinematic)
            yield break;
        cinematic.requestedToSkip = true;
        // Its end may start another one, to be skipped as well.
        Skipping = null;
        cinematic.FireRemainingEvents();
        cinematic.CancelCurrentPlaying();
    }

    /// <summary>No cinematic holds the player, or it is one that his settings skip.</summary>
    public bool LetsPlay() => !player.control.IsWatching
        || OptionsController.disableCutscenes && Playing is { skippable: true };

    public void HoldStill()
    {
        if (!player.control.IsWatching || RunsOn)
            return;
        player.walk.Stop();
        player.gravity.Pull(0);
        player.jetpack.LoseLift();
        player.ride.LoseMomentum();
        player.jump.LoseSpeed();
        player.wind.Stop();
    }

    /// <summary>Ends a cinematic: the player gets his camera and control back.</summary>
    public void End()
    {
        if (!RunsOn)
        {
            player.finalMovement = Vector3.Zero;
            player.movingCharacter = false;
            player.view.EndDrag();
        }
        Object = null;
        ReturnCamera();
        if (player.view.Head.Get<AudioListener>() is { } listener)
            listener.Enabled = true;
        player.fingers.Forget();
        player.control.Give(HeldBy.Cinematic | HeldBy.CameraFlight);
        player.buttons.AllowPause(true);
        ShowHud();
        if (player.health.IsLow() && !player.control.IsInMiniGame)
            player.health.BeatHeart();
        else
            player.OnHasNormalHealth(true);
        ShowLowHealthForAWhile();
        player.SetCharacterControllerState(true);
        player.buttons.MoveTaser();
        player.CheckInputAfterKine();
        // A cinematic within the introduction of the changed state doesn't return control; the introduction's end does.
        if (player.soulEffects.IsBeginning)
            player.soulEffects.Hold();
    }

    public static void ShowHud()
    {
        Hud.ShowTouchControls(true);
        Hud.ShowHintButtonIfAny();
    }

    private void ShowLowHealthForAWhile()
    {
        if (player.health.IsLow())
            player.health.ShowBarForAWhile();
    }

    /// <summary>Turns off both of the player's cameras, the world's and the hands', and hides what he carries.</summary>
    public void TakeCamera()
    {
        player.view.Camera.Enabled = false;
        player.belongings.Cube?.LeavePicture();
        if (player.view.Head.Get<Camera>() is not { Enabled: true } hands)
            return;
        hands.Enabled = false;
        showsHands = true;
    }

    public void ReturnCamera()
    {
        player.view.Camera.Enabled = true;
        player.belongings.Cube?.ReturnToPicture();
        if (showsHands && player.view.Head.Get<Camera>() is { } hands)
            hands.Enabled = true;
        showsHands = false;
    }
}
