/*
 * Joins the health points kept in PlayerHealth to what the player sees and hears of them, and
 * keeps the counts of packs and taser clips. Damage comes back here for the cry and the "Hurt"
 * flash, while healing starts in HealCharacter, which changes the points and then sets flash, bar
 * and heartbeat. Loading a level restores points and counts from the save. The soul effects and
 * the first-room check are passed on from here to other classes.
 */
namespace Velorn.Game.Player;

/// <summary>Being harmed and healed, and what he carries for that; see <see cref="PlayerHealth"/>.</summary>
public sealed partial class Controls
{
    /// <summary>The next heal flash shows without a delay.</summary>
    public bool forceInstantHeal;

    public int availableHealthPacks;
    public int availableTaserClips;

    /// <summary>The cinematic of waking up in that state.</summary>
    public SceneObject? wakeUpAfterCrashAnim;

    /// <summary>
    /// Ends the heartbeat and restarts the bar's countdown. HealCharacter calls it with false to
    /// show the bar, and the delayed call without an argument hides it. BeatHeart cancels that
    /// delayed call, so the bar stays up when health turns low meanwhile.
    /// </summary>
    public void OnHasNormalHealth(bool _hideHealthBar)
    {
        health.ShowBar(!_hideHealthBar);
        StopLoop(health.Heartbeat);
        CancelCalls(nameof(OnHasNormalHealth));
        health.KeepBar();
    }

    public void OnHasNormalHealth() => OnHasNormalHealth(true);

    /// <param name="harm">What hurt him, as far as it has a place.</param>
    internal void Flash(string image, Harm? harm = null)
    {
        guiController?.SetHurtImage(image);
        guiController?.ShowHurtImage();
        if (harm is { } cause)
            guiController?.ShowHarm(cause, this);
    }

    public AudioClip? GetRandomHurtSound() => PickRandom(clips.Hurt);

    public AudioClip? GetRandomLaserDmgAdditionalSound() => PickRandom(clips.Burn);

    public void HealCharacter(int healing)
    {
        m_audioSource?.Play(clips.Heal);
        // The bar waits half a second before it climbs to the new points; Damage sets this to 0,
        // so a loss shows at once.
        health.EaseWait = PlayerHealth.EaseDelay;
        health.Heal(healing);
        if (Utils.isMobilePlatform || forceInstantHeal || !Object.ActiveInHierarchy)
        {
            Flash("Heal");
        }
        else
        {
            // A second heal within the half second restarts the wait, so both share one flash.
            StopRoutine(nameof(HealEffectRoutine));
            StartRoutine(HealEffectRoutine());
        }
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
        // Frames during a pause add nothing, so the flash doesn't pass unseen behind a pause.
        for (var passed = 0f; passed < 0.5f; passed += control.IsPaused ? 0 : Time.RealDelta)
            yield return Wait.NextFrame;
        Flash("Heal");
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
        // Without a taser nothing happens. The count of carried clips isn't changed here, so the
        // caller has to take one off.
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
        // At least one point, because IsAlive needs more than zero: a saved 0 becomes 1.
        if (GameProgress.Health.IsSet)
            health.Points = MathF.Max(1, GameProgress.Health.Value);
        availableHealthPacks = GameProgress.HealthPacks.ValueOr(availableHealthPacks);
        availableTaserClips = GameProgress.TaserClips.ValueOr(availableTaserClips);
    }

    /// <summary>
    /// Reads no saved value: both numbers are the taser's maximum, so he starts with it full.
    /// </summary>
    public void RestoreAmmoFromSave() => gunController?.SetAmmos((int)gunController.maxAmmo, (int)gunController.maxAmmo);

    /// <summary>
    /// Hands the routine to the caller, who must start it; RemoveSoulEffectsGradually starts its
    /// own.
    /// </summary>
    internal IEnumerator<Wait> SoulEffectsStartAnimation() => soulEffects.Begin();

    /// <summary>For a scene's event: ends the state.</summary>
    public void RemoveSoulEffectsGradually() => StartRoutine(soulEffects.End());

    /// <summary>The level was reloaded after his death.</summary>
    public bool WokeFromDeath => respawn.HasWoken;

    /// <summary>Whether the player has passed a checkpoint after the first room since the level was loaded.</summary>
    internal bool HasLeftFirstRoom
    {
        get
        {
            // A checkpoint object called "Spawn" doesn't name its room, so its parent is asked
            // instead. With no checkpoint yet, the answer is false.
            var last = lastCheckPoint.Exists() && lastCheckPoint.Name == "Spawn" ? lastCheckPoint.Parent : lastCheckPoint;
            return last.Exists() && !Level.IsFirstRoom(last.Name);
        }
    }

    internal static void ForgetVisit() => Profile.Current.BeginVisit();
}
