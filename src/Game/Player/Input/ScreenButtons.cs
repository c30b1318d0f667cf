namespace Velorn.Game.Player;

/// <summary>The on-screen buttons: taser up and down, jump, pause.</summary>
internal sealed class ScreenButtons(Controls player)
{
    private SceneObject? pause;

    /// <summary>The on-screen pause button may show.</summary>
    public bool MayPause = true;

    /// <summary>The taser was toggled by touch and has not reacted yet.</summary>
    public bool TogglesTaser;

    /// <summary>In touch play: the taser should be up.</summary>
    public bool WantsTaserUp;
    public bool IsJumpHeld;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static ScreenButtons? Instance => Controls.Instance?.buttons;

    private static InGameUIManager Hud => Controls.Hud;

    public void ToggleTaser()
    {
        if (!player.gunController.Exists() || !player.health.IsAlive || player.control.IsWatching || player.control.IsPaused || player.control.IsInMiniGame || !player.control.MayAct)
            return;
        TogglesTaser = true;
        WantsTaserUp = !player.gunController.m_isAiming;
        player.CancelAnyCurrentShot();
    }

    /// <summary>The taser has reacted to the toggle.</summary>
    public void OnTaserToggled()
    {
        TogglesTaser = false;
        Hud.SetTaserHideButtonVisual(player.gunController is { aimingToggleOn: true });
    }

    public void FindPause()
    {
        if (Utils.isMobilePlatform)
            pause = Hud.m_pauseButton;
    }

    /// <summary>Shows the pause button, or takes it away until it is allowed again.</summary>
    public void AllowPause(bool isAllowed)
    {
        MayPause = isAllowed;
        ShowPause(isAllowed);
    }

    public void ShowPause(bool state)
    {
        if (!Utils.isMobilePlatform)
            return;
        if (!pause.Exists())
            FindPause();
        pause?.SetActive(state && MayPause && !DeviceInUse.ReplacesTouch && !player.control.IsInCinematic && !player.control.IsInMiniGame);
    }

    /// <summary>Raises or lowers the taser as the player last wanted it.</summary>
    public void MoveTaser()
    {
        if (!player.health.IsAlive || !player.belongings.IsTaserOut || !player.gunController.Exists() || player.control.IsWatching || player.control.IsInMiniGame)
            return;
        if (WantsTaserUp)
            player.gunController.ForceAimTaser();
        else
            player.gunController.ForceHideTaser();
        Hud.SetTaserHideButtonVisual(WantsTaserUp);
    }
}
