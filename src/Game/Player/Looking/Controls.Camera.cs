namespace Velorn.Game.Player;

/// <summary>The player's camera: its field of view, and its use by cinematics.</summary>
public sealed partial class Controls
{
    public const float m_defaultAimingFovReduction = 8;

    public float m_defaultFOV = 70;
    internal float m_desiredAimingFovReduction = 8;

    public SceneObject? localPixelationCutscenes;

    /// <summary>Whether the camera for the player's hands was on before a cinematic took over.</summary>
    private bool showsHands;

    /// <summary>Limited to values that can be played with.</summary>
    public void UpdateFOV(float newFOV)
    {
        newFOV = float.IsNaN(newFOV) ? GameSettings.FieldOfView.Default : Math.Clamp(newFOV, GameSettings.SmallestView, GameSettings.LargestView);
        m_defaultFOV = newFOV;
        if (!soulEffectsActive)
            envCamera.FieldOfView = newFOV;
    }

    public void SetInCameraTransition(bool newState)
    {
        Utils.instance?.StopRumble();
        if (!newState)
        {
            GiveControl(HeldBy.CameraFlight);
            return;
        }
        TakeControl(HeldBy.CameraFlight);
        localPixelationCutscenes?.SetActive(true);
        StopCountingSeconds();
        StopAllMovement();
        movingCharacter = false;
        Hud.ShowMobileControls(false);
        Hud.HideInteractionSign(true, false, false);
        Hud.HideHintButton();
        if (gunActivated)
            ForceHideTaser();
    }

    /// <summary>Ends a cinematic: the player gets his camera and control back.</summary>
    public void ResetCamera()
    {
        if (!RunsThroughCinematic)
        {
            finalMovement = Vector3.Zero;
            movingCharacter = view.IsDragged = false;
        }
        currentlyPlayingKinematic = null;
        EnableMainCamera();
        if (gameCamera.Get<AudioListener>() is { } listener)
            listener.Enabled = true;
        fingers.Forget();
        GiveControl(HeldBy.Cinematic | HeldBy.CameraFlight);
        pauseButtonAllowed = true;
        ShowPauseButton(true);
        ShowHudAfterCinematic();
        if (HealthBelowThreshold() && !inMiniGame)
            OnHasLowHealth();
        else
            OnHasNormalHealth(true);
        ShowLowHealthForAWhile();
        SetCharacterControllerState(true);
        ApplyDesiredTaserAimState();
        CheckInputAfterKine();
        // A cinematic within the introduction of the changed state doesn't return control; the introduction's end does.
        if (soulEffects.IsBeginning)
            soulEffects.Hold();
    }

    private static void ShowHudAfterCinematic()
    {
        Hud.ShowMobileControls(true);
        Hud.ShowJumpHelp(true, false);
        Hud.ShowHintButtonIfAny();
    }

    private void ShowLowHealthForAWhile()
    {
        if (HealthBelowThreshold())
            ShowHealthForAWhile();
    }

    /// <summary>Turns off both of the player's cameras: the world's and the hands'.</summary>
    public void DisableMainCamera()
    {
        envCamera.Enabled = false;
        if (gameCamera.Get<Camera>() is not { Enabled: true } hands)
            return;
        hands.Enabled = false;
        showsHands = true;
    }

    public void EnableMainCamera()
    {
        envCamera.Enabled = true;
        if (showsHands && gameCamera.Get<Camera>() is { } hands)
            hands.Enabled = true;
        showsHands = false;
    }

    /// <summary>Where others aim to hit the player.</summary>
    public Vector3 GetShootTargetPosition() => player.Position + new Vector3(0, 0.3f * posture.Height, 0);

    /// <summary>Raises or lowers the taser as the player last wanted it.</summary>
    public void ApplyDesiredTaserAimState()
    {
        if (!IsAlive() || !gunActivated || !gunController.Exists() || inKinematic || inCameraTransition || inMiniGame)
            return;
        if (desiredAimingState)
            gunController.ForceAimTaser();
        else
            gunController.ForceHideTaser();
        Hud.SetTaserHideButtonVisual(desiredAimingState);
    }
}
