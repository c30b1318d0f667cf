namespace Velorn.Game.Player;

/// <summary>The taser in the player's hand: taken out, put away, lost.</summary>
public sealed partial class Controls
{
    public GunController? gunController;
    public SceneObject? gun;
    public LineRenderer? gunLineRenderer;

    /// <summary>With a full clip in his hand if the journey gave it to him.</summary>
    private void BeginTaser()
    {
        belongings.HasTaser = belongings.IsTaserOut = false;
        if (Journey.Loadout.HasFlag(Loadout.Taser))
            ActivateWeapon();
        else
            DeactivateGunNow();
        if (!IsLaunchingNewGame)
            RestoreAmmoFromSave();
        if (Journey.Level.BeginsStory)
            gunController?.RefreshTaserColorSet();
    }

    public void ActivateWeapon()
    {
        if (gunController is not { } taser || !gun.Exists())
            return;
        CancelCalls(nameof(DeactivateGunNow));
        taser.Enabled = true;
        belongings.IsTaserOut = belongings.HasTaser = true;
        gun.SetActive(false);
        gun.SetActive(true);
        if (DeviceInUse.IsTouch)
        {
            if (taser.currentAmmo > 0)
                CallLater(nameof(ShowLaser), 1);
            else
                HideLaser();
            taser.ForceAimTaser();
            Hud.ShowTaserHideButton();
            Hud.SetTaserHideButtonVisual(true);
        }
        else
        {
            // It stays down until the player aims.
            taser.SetAimingTazer(false, false);
            Hud.HideTaserHideButton();
            taser.ForceHideTaserInstant();
        }
        Hud.SetInGameShootVirtualButtonState(true);
    }

    public void DeactivateWeapon()
    {
        CallLater(nameof(DeactivateGunNow), 0.1f);
        HideLaser();
        belongings.IsTaserOut = false;
    }

    internal void DeactivateGunNow()
    {
        gun?.SetActive(false);
        gunController?.laserDotT?.SetActive(false);
    }

    public void HideLaser() => SetLaser(false);

    public void ShowLaser()
    {
        SetLaser(true);
        belongings.IsTaserOut = true;
        CancelCalls(nameof(StopAutoAimSnapping));
        CallLater(nameof(StopAutoAimSnapping), 0.05f);
    }

    private void SetLaser(bool state)
    {
        if (gunLineRenderer.Exists())
            gunLineRenderer.Enabled = state;
        if (gunController.Exists())
            gunController.showLaserPoint = state;
    }

    /// <summary>The player loses it for good.</summary>
    public void LooseTazer()
    {
        DeactivateWeapon();
        belongings.HasTaser = false;
    }

    public void PlayTaserPickupSound() => m_audioSource?.Play(clips.TaserPickup);
}
