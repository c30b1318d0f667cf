/*
 * Shows or hides the touch controls according to device and player state, keeps the state of the
 * shoot button, and carries the permission for the jump help into the save and back.
 */
namespace Velorn.Game.Hud;

/// <summary>On-screen buttons and the crosshair.</summary>
public sealed partial class InGameUIManager
{
    public MobileControlsController? m_mobileControls;
    public bool jumpHelpAuthorized;

    public bool ShootButtonState { get; private set; }

    public void ShowMobileControls(bool state)
    {
        var isTouched = Utils.isMobilePlatform && !MenuController.controllerConnected;
        // Without a player both player checks pass, so on a touch device the controls still show.
        // A failed condition hides them even when state is true, so call again once a kinematic or
        // mini-game has ended.
        if (state && isTouched && Controls.Instance is not ({ inKinematic: true } or { inMiniGame: true })
            && Controls.Instance?.HasSoulEffects() != true)
            m_mobileControls?.Show();
        else
            m_mobileControls?.Hide();
    }

    public void ShowJumpHelp(bool state, bool force) { }

    public void SaveJumpHelpAuthorizedState() => VelornSave.SaveKey("JumpHelpAuthorized", jumpHelpAuthorized, true);

    /// <summary>
    /// Overwrites the present permission; the key must stay the same as in
    /// SaveJumpHelpAuthorizedState.
    /// </summary>
    public void RestoreJumpHelpFromSave() => jumpHelpAuthorized = VelornSave.GetBool("JumpHelpAuthorized", false, true);

    public void SetJumpButtonText() { }

    public void SetJetpackButtonText() { }

    public void ShowTaserHideButton() { }

    public void HideTaserHideButton() { }

    public void SetTaserHideButtonVisual(bool aimingToggledOn) { }

    public void SetInGameShootVirtualButtonState(bool newState) => ShootButtonState = newState;

    public void ShowCrosshair() { }

    public void HideCrosshair() { }
}
