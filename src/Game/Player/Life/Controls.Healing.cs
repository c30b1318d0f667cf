/*
 * Raises the player's health with sound, flash and bar timing, and counts the spare packs and
 * taser clips he carries. HealCharacter is the centre: it adds the points through the health
 * object, then flashes at once or through HealEffectRoutine, and a new health upgrade goes through
 * it too. PlayerHealth.Begin calls RestoreHealthFromSave after setting the points to full, so
 * without a saved value he starts with full health.
 */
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
        // This shows the bar and also cancels waiting calls of the same name, so it must come
        // before the next line, or the hiding queued there would be cancelled with them.
        OnHasNormalHealth(false);
        CallLater(nameof(OnHasNormalHealth), 2);
        if (!GameProgress.HasHealed.Value)
        {
            Hud.PlayDialog(["FirstHealthPackPickedUp1", "FirstHealthPackPickedUp2"]);
            GameProgress.HasHealed.Value = true;
        }
    }

    internal IEnumerator<Wait> HealEffectRoutine()
    {
        for (var passed = 0f; passed < 0.5f; passed += control.IsPaused ? 0 : Time.RealDelta)
            yield return Wait.NextFrame;
        Flash("Heal");
    }

    public void OnNewHealthUpgradeLevel()
    {
        forceInstantHeal = true;
        // Heal stops at Full, so adding all of it fills him from any level: with 35 of 100 points,
        // 135 is cut to 100.
        HealCharacter((int)health.Full);
    }

    public void OnNewHealthBackpackUpgradeLevel()
    {
        health.ShowBar(true);
        // ShowBar leaves the countdown alone, so it is set here, to 12 seconds in place of the
        // usual 3.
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

    public void ReloadTaserClip()
    {
        if (gunController is not { } taser)
            return;
        if (Object.ActiveInHierarchy)
            taser.m_shootAudioSource1?.Play(GetRandomReloadSound());
        taser.AddAmmo(taser.maxAmmo);
    }

    public AudioClip? GetRandomReloadSound() => PickRandom(clips.Reload);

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
}
