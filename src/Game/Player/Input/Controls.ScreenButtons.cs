/*
 * Passes events of the on-screen buttons on to the gun, the taps and ScreenButtons. Entering or
 * leaving the hide-taser button cancels both the gun's pending FingerHit and the current tap, so a
 * touch there doesn't also shoot or use something. Shooting by button and showing the touch
 * controls work only on mobile platforms.
 */
namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="ScreenButtons"/>, as the HUD tells of them.</summary>
public sealed partial class Controls
{
    public void OnFingerEnterHideTaserButton() => CancelAnyCurrentShot();

    public void OnFingerExitHideTaserButton() => CancelAnyCurrentShot();

    public void CancelAnyCurrentShot()
    {
        if (!gunController.Exists())
            return;
        gunController.CancelCalls(nameof(GunController.FingerHit));
        taps.Cancel();
    }

    public void ForceHideTaser()
    {
        gunController?.ForceHideTaser();
        Hud.SetTaserHideButtonVisual(false);
    }

    public void ShootVirtualButtonPressed(bool state)
    {
        // Only the press counts; a call with state false does nothing.
        if (state && Utils.isMobilePlatform && belongings.IsTaserOut && gunController.Exists()
            && OptionsController.shootsByButton)
            gunController.ShootVirtualButtonPressed();
    }

    internal void ShowMobileControlsNow()
    {
        if (!Utils.isMobilePlatform)
            return;
        Hud.ShowTouchControls(true);
    }

    public void ShowPauseButton(bool state) => buttons.ShowPause(state);

    public void AllowAndShowPauseButton()
    {
        buttons.AllowPause(true);
    }
}
