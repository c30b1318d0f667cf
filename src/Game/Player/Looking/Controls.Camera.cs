namespace Velorn.Game.Player;

/// <summary>The player's camera: its field of view, and its use by cinematics.</summary>
public sealed partial class Controls
{
    public const float m_defaultAimingFovReduction = 8;

    public float m_defaultFOV = 70;
    internal float m_desiredAimingFovReduction = 8;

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
        StopCountingSeconds();
        StopAllMovement();
        movingCharacter = false;
        Hud.ShowMobileControls(false);
        Hud.HideInteractionSign(isInstant: true);
        Hud.HideHintButton();
        if (gunActivated)
            ForceHideTaser();
    }

    public void ResetCamera() => cinematics.End();

    public void DisableMainCamera() => cinematics.TakeCamera();

    public void ApplyDesiredTaserAimState() => buttons.MoveTaser();
}
