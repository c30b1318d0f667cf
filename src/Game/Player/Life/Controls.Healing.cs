namespace Velorn.Game.Player;

/// <summary>Healing, and the health packs and clips the player carries.</summary>
public sealed partial class Controls
{
    /// <summary>The next heal flash shows without a delay.</summary>
    public bool forceInstantHeal;
    public int availableHealthPacks;
    public int availableTaserClips;

    public void HealCharacter(int healing)
    {
        m_audioSource?.Play(clips.Heal);
        health.EaseWait = PlayerHealth.EaseDelay;
        health.Heal(healing);
        if (Utils.isMobilePlatform || forceInstantHeal || !Object.ActiveInHierarchy)
        {
            Flash("Heal");
        }
        else
        {
            StopRoutine(nameof(HealEffectRoutine));
            StartRoutine(HealEffectRoutine());
        }
        OnHasNormalHealth(false);
        CallLater(nameof(OnHasNormalHealth), 2);
        if (!GameProgress.HasHealed.Value)
        {
            PlayDialog(["FirstHealthPackPickedUp1", "FirstHealthPackPickedUp2"]);
            GameProgress.HasHealed.Value = true;
        }
    }

    public void SmallHeal(int _healVal) => health.HealLittle(_healVal);

    internal IEnumerator<Wait> HealEffectRoutine()
    {
        for (var passed = 0f; passed < 0.5f; passed += pause ? 0 : Time.RealDelta)
            yield return Wait.NextFrame;
        Flash("Heal");
    }

    public void OnNewHealthUpgradeLevel()
    {
        forceInstantHeal = true;
        HealCharacter((int)health.Full);
    }

    public void OnNewHealthBackpackUpgradeLevel()
    {
        health.ShowBar(true);
        health.BarSeconds = 12;
        health.EaseWait = PlayerHealth.EaseDelay;
    }

    public bool HealthBackpackIsFull() => availableHealthPacks >= currentMaxHealthPacks;

    public bool TaserClipsBackpackIsFull() => availableTaserClips >= currentMaxTaserClips;

    public void AddHealthPackToInventory()
    {
        m_audioSource?.Play(clips.HealthPickup);
        ChangeHealthPacks(1);
    }

    public void RemoveHealthPackFromInventory() => ChangeHealthPacks(-1);

    private void ChangeHealthPacks(int change)
    {
        availableHealthPacks += change;
        health.ShowBarForAWhile();
    }

    public void AddTaserClipToInventory()
    {
        m_audioSource?.Play(clips.AmmoPickup);
        availableTaserClips++;
    }

    public void RemoveTaserClipToInventory() => availableTaserClips--;

    public void ReloadTaserClip()
    {
        if (gunController is not { } taser)
            return;
        if (Object.ActiveInHierarchy)
            taser.m_shootAudioSource1?.Play(GetRandomReloadSound());
        taser.AddAmmo(taser.maxAmmo);
    }

    /// <summary>Heals for the developer mode, without using a health pack.</summary>
    public void HealRequested()
    {
        if (!debug)
            return;
        if (GetHp() < health.Full)
        {
            forceInstantHeal = playerHasBloc || HasScopeUnlocked() && IsUsingScope();
            var delay = Utils.isMobilePlatform || forceInstantHeal ? 0 : 0.6f;
            Hud.ShowNotification(InGameUIManager.NotificationType.HealthCollected, InGameUIManager.NotificationColor.Green, delay, 1.4f);
            HealCharacter((int)health.Full);
        }
        else
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.HealthFull, InGameUIManager.NotificationColor.Red, 0, 1.4f);
            health.ShowBarForAWhile();
        }
        HideCardNow(InGameUIManager.Tutorials.UPGRADE_HEALTHBACKPACK, nameof(HideHealthBackpackUpgradedTutorial));
    }

    /// <summary>Reloads for the developer mode, without using a clip.</summary>
    public void ReloadTaserRequested()
    {
        if (!debug || gunController is not { } taser)
            return;
        if (taser.CurrentClipIsFull())
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.AmmoFull, InGameUIManager.NotificationColor.Red, 0, 1.3f);
        }
        else
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.TaserRecharged, InGameUIManager.NotificationColor.Green, 0, 1.3f);
            ReloadTaserClip();
        }
        HideCardNow(InGameUIManager.Tutorials.UPGRADE_TASERBACKPACK, nameof(HideTaserBackpackUpgradedTutorial));
    }

    private void HideCardNow(InGameUIManager.Tutorials card, string pendingHide)
    {
        if (!Hud.IsTutorialActive(card))
            return;
        CancelCalls(pendingHide);
        Hud.HideTutorial(card, true);
    }

    public AudioClip? GetRandomReloadSound() => PickRandom(clips.Reload);

    public AudioClip? GetRandomHealSound() => clips.Heal;

    /// <summary>Does nothing in the touch edition, where every level starts with full health.</summary>
    public void RestoreHealthFromPreviousLevelSave() => RestoreHealthFromSave();

    public void RestoreHealthFromSave()
    {
        if (Utils.isMobilePlatform)
            return;
        if (GameProgress.Health.IsSet)
            health.Points = MathF.Max(1, GameProgress.Health.Value);
        availableHealthPacks = GameProgress.HealthPacks.ValueOr(availableHealthPacks);
        availableTaserClips = GameProgress.TaserClips.ValueOr(availableTaserClips);
    }

    public void RestoreAmmoFromSave() => gunController?.SetAmmos((int)gunController.maxAmmo, (int)gunController.maxAmmo);

    public void RestoreAmmoFromPreviousLevelSave()
    {
        if (GameProgress.Ammo.IsSet && GameProgress.MostAmmo.IsSet)
        {
            gunController?.SetAmmos(GameProgress.Ammo.Value, GameProgress.MostAmmo.Value);
        }
    }
}
