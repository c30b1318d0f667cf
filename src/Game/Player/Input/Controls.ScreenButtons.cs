namespace Velorn.Game.Player;

/// <summary>The on-screen buttons: taser up and down, shoot, pause.</summary>
public sealed partial class Controls
{
    public SceneObject? pauseButton;

    /// <summary>The on-screen pause button may show.</summary>
    public bool pauseButtonAllowed = true;

    /// <summary>The taser was toggled by touch and has not reacted yet.</summary>
    public bool toggleTaserRequestTouch;

    /// <summary>In touch play: the taser should be up.</summary>
    internal bool desiredAimingState;
    internal bool fingerWithinJumpButton;
    internal bool fingerWithinHideTaserButton;

    public void ToggleTaser()
    {
        if (!gunController.Exists() || !IsAlive() || inCameraTransition || inKinematic || pause || inMiniGame || !canControl)
            return;
        toggleTaserRequestTouch = true;
        desiredAimingState = !gunController.m_isAiming;
        CancelAnyCurrentShot();
    }

    /// <summary>The taser has reacted to the toggle.</summary>
    public void TouchToggleTaserApplied()
    {
        toggleTaserRequestTouch = false;
        Hud.SetTaserHideButtonVisual(gunController is { aimingToggleOn: true });
    }

    public void OnFingerEnterHideTaserButton()
    {
        fingerWithinHideTaserButton = true;
        CancelAnyCurrentShot();
    }

    public void OnFingerExitHideTaserButton()
    {
        fingerWithinHideTaserButton = false;
        CancelAnyCurrentShot();
    }

    public void CancelAnyCurrentShot()
    {
        if (!gunController.Exists())
            return;
        gunController.CancelCalls(nameof(GunController.FingerHit));
        CancelCurrentTapRequest();
    }

    public void ForceHideTaser()
    {
        gunController?.ForceHideTaser();
        Hud.SetTaserHideButtonVisual(false);
    }

    public void ShootVirtualButtonPressed(bool state)
    {
        if (state && Utils.isMobilePlatform && gunActivated && gunController.Exists()
            && MenuController.SelectedTaserControlType == MenuController.TaserControlType.VIRTUAL_BUTTON)
            gunController.ShootVirtualButtonPressed();
    }

    internal void ShowMobileControlsNow()
    {
        if (!Utils.isMobilePlatform)
            return;
        Hud.ShowMobileControls(true);
        Hud.ShowJumpHelp(true, false);
    }

    public void CreatePauseButton()
    {
        if (Utils.isMobilePlatform)
            pauseButton = Hud.m_pauseButton;
    }

    public void ShowPauseButton(bool state)
    {
        if (!Utils.isMobilePlatform)
            return;
        if (!pauseButton.Exists())
            CreatePauseButton();
        pauseButton?.SetActive(state && pauseButtonAllowed && !MenuController.controllerConnected && !inKinematic && !inMiniGame);
    }

    public void AllowAndShowPauseButton()
    {
        pauseButtonAllowed = true;
        ShowPauseButton(true);
    }

    public void AllowPauseButton() => pauseButtonAllowed = true;
}
