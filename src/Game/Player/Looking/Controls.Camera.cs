namespace Velorn.Game.Player;

/// <summary>The player's camera: its field of view, and giving it away and getting it back.</summary>
public sealed partial class Controls
{
    public const float m_defaultAimingFovReduction = 8;

    public float m_defaultFOV = 70;
    internal float m_desiredAimingFovReduction = 8;

    /// <summary>The page that helps a player who does not think of looking down.</summary>
    public static string LookDownHelpPage = "";

    public SceneObject? localPixelationCutscenes;

    /// <summary>The camera for what the player holds was on when the view was taken from him.</summary>
    private bool showsHands;

    /// <summary>The look-down moment: a flower will grow where the player looks.</summary>
    internal bool waitingForPlayerLookingDown;

    /// <summary>Nobody can play through a slit, whoever asks for one.</summary>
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

    /// <summary>Ends a cinematic: the player gets his eyes and hands back.</summary>
    public void ResetCamera()
    {
        if (!RunsThroughCinematic)
        {
            finalMovement = Vector3.Zero;
            movingCharacter = isDraggingCamera = false;
        }
        currentlyPlayingKinematic = null;
        EnableMainCamera();
        if (gameCamera.Get<AudioListener>() is { } listener)
            listener.Enabled = true;
        ResetTouchPositions();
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
        // A shot within the fall and the waking gives nothing back: its end does.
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

    /// <summary>The world through the player's eyes, and the hands before it.</summary>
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
    public Vector3 GetShootTargetPosition() => player.Position + new Vector3(0, 0.3f * targetControllerHeight, 0);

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

    public void SetPlayerMustLookDown(bool newState)
    {
        CallLater(nameof(LookingDownStartDialog), 12);
        SetHelpOverrde(LookDownHelpPage);
    }

    internal void LookingDownStartDialog()
    {
        PlayDialog(["PlayerPacing1"], 0, true, false);
        CallLater(nameof(WaitLookingDownNow), 3);
        CallLater(nameof(SayWhereToLook), 65);
    }

    /// <summary>For whoever has paced for more than a minute.</summary>
    internal void SayWhereToLook()
    {
        if (waitingForPlayerLookingDown)
            PlayDialog(["PlayerPacing2"], 0, true, false);
    }

    internal void WaitLookingDownNow() => waitingForPlayerLookingDown = true;

    private void LookForFlowerSpot()
    {
        if (!waitingForPlayerLookingDown || gameCamera.WorldAngles.X is <= 35 or >= 80)
            return;
        var view = envCamera.Object;
        if (!World.Physics.RayCast(view.Position, view.Forward, 2.5f, out var hit, m_groundCheckLayerMask)
            || hit.Object.Name != FlowerGround)
            return;
        waitingForPlayerLookingDown = !SpawnFlower();
    }
}
