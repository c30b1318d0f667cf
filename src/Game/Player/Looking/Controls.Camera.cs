/*
 * Applies a new field of view, and takes control from the player while a camera flight runs.
 */
namespace Velorn.Game.Player;

/// <summary>The player's camera: its field of view, and its use by cinematics.</summary>
public sealed partial class Controls
{
    public const float m_defaultAimingFovReduction = 8;

    internal float m_desiredAimingFovReduction = 8;

    /// <summary>Limited to values that can be played with.</summary>
    public void UpdateFOV(float newFOV)
    {
        // NaN is caught first because Math.Clamp would let it through.
        newFOV = float.IsNaN(newFOV) ? GameSettings.FieldOfView.Default : Math.Clamp(newFOV, GameSettings.SmallestView, GameSettings.LargestView);
        view.FieldOfView = newFOV;
        // During the soul effects only the stored value changes; the camera keeps the width they
        // gave it.
        if (!soulEffects.IsActive)
            view.Camera.FieldOfView = newFOV;
    }

    public void SetInCameraTransition(bool newState)
    {
        Utils.instance?.StopRumble();
        // The end only gives control back; the play time, hidden controls and taser are not
        // restored here.
        if (!newState)
        {
            control.Give(HeldBy.CameraFlight);
            return;
        }
        control.Take(HeldBy.CameraFlight);
        PlayTimes.Current.Stop();
        StopAllMovement();
        movingCharacter = false;
        Hud.ShowMobileControls(false);
        Hud.HideInteractionSign(isInstant: true);
        Hud.HideHintButton();
        if (belongings.IsTaserOut)
            ForceHideTaser();
    }

    public void ResetCamera() => cinematics.End();
}
