/*
 * Keeps the player's health, the packs and clips he carries, and the health value that the bar
 * shows. EaseDisplayedHealth is the step to run each frame: it waits out healthModifyDelay, moves
 * m_hpToShow towards currentHP, and once the two are equal counts healthBarTimer down and asks for
 * the bar to be hidden. The remaining logic is comparisons of health and supplies with their
 * limits.
 */
namespace Velorn.Game.Player;

/// <summary>Health: harm, healing, what is carried to heal and reload, and the health bar.</summary>
public sealed partial class Controls
{
    /// <summary>Points a second by which the bar follows the health.</summary>
    private const float HealthEaseSpeed = 400;

    /// <summary>
    /// Static, so the limits are shared and outlive a single player object, while the counts
    /// carried belong to the instance.
    /// </summary>
    public static int currentMaxHealthPacks;
    public static int currentMaxTaserClips;

    public float currentHP;
    public float currentMaxHP = 100;

    /// <summary>At or below it health counts as low.</summary>
    public float m_lowHealthThreshold = 40;
    public float healthBarTimer = 4;
    public float healthBarDuration = 3;

    /// <summary>The next heal flash shows at once.</summary>
    public bool forceInstantHeal;
    public int availableHealthPacks;
    public int availableTaserClips;

    public AudioClip[] hurtSounds = [];
    public AudioClip[] laserAdditionalDamageSounds = [];
    public AudioClip[] reloadSounds = [];
    public AudioClip? healSound;
    public AudioClip? healthpackPickupSound;
    public AudioClip? taserAmmoPickupSound;
    public AudioClip? heartbeatSlowLoopSound;
    public AudioClip? heartbeatFastLoopSound;

    /// <summary>The health as the bar shows it: it follows the real one after a short pause.</summary>
    internal float m_hpToShow;
    /// <summary>
    /// Decides only whether the bar may hide. It is apart from m_lowHealthThreshold: at 35 health
    /// already counts as low, yet the bar can still go.
    /// </summary>
    internal float m_lowHealthThresholdHS = 30;
    internal float healthModifyDelay;
    internal float healthModifyInitialDelay = 0.5f;
    internal bool showHealthBar;
    internal bool firstHealPackPicked;
    internal float desiredFocusDistance = 50;
    internal float depthOfFieldChangeSpeed = 25;

    private void EaseDisplayedHealth()
    {
        if (m_hpToShow != currentHP)
        {
            // The pause runs out first, then the bar moves: from 100 down to 60 is 40 points,
            // which takes 0.1 s.
            if (healthModifyDelay > 0)
                healthModifyDelay = MathF.Max(0, healthModifyDelay - Time.Delta);
            else
                m_hpToShow = Smoothing.MoveTowards(m_hpToShow, currentHP, HealthEaseSpeed * Time.Delta);
            // The hide timer stands still while the bar is moving, so the bar cannot vanish in
            // mid-change.
            return;
        }
        if (healthBarTimer <= 0 || TimeManipulator.IsRunning)
            return;
        healthBarTimer -= Time.Delta;
        // At 30 or less the timer runs out without hiding the bar, and the check above then
        // returns in later frames until the timer is set again.
        if (healthBarTimer > 0 || currentHP <= m_lowHealthThresholdHS)
            return;
        DisplayHealthBar(false);
        healthBarTimer = 0;
    }

    public void DamageCharacter(int damage, bool _authorizePhysDeathCam, bool notifyPlayer) { }

    public void DamageCharacter(int damage) => DamageCharacter(damage, true, true);

    public void OnHitByLaser(float _damage) { }

    public void DisplayHealthBar(bool state) { }

    public void ResetHealthbarTimer() { }

    public bool ShouldDisplayHealthBar() => false;

    /// <summary>
    /// The limit itself is included: exactly 40 is low.
    /// </summary>
    public bool HealthBelowThreshold() => currentHP <= m_lowHealthThreshold;

    public void OnHasLowHealth() { }

    public void OnHasNormalHealth(bool _hideHealthBar) { }

    public void OnHasNormalHealth() => OnHasNormalHealth(true);

    public void HealCharacter(int healing) { }

    public void SmallHeal(int _healVal) { }

    internal IEnumerator<Wait> HealEffectRoutine()
    {
        yield break;
    }

    public void OnNewHealthUpgradeLevel() { }

    public void OnNewHealthBackpackUpgradeLevel() { }

    public void OnNewTaserBackpackUpgradeLevel() { }

    /// <summary>
    /// With a maximum of 0 this is true even when nothing is carried.
    /// </summary>
    public bool HealthBackpackIsFull() => availableHealthPacks >= currentMaxHealthPacks;

    public bool TaserClipsBackpackIsFull() => availableTaserClips >= currentMaxTaserClips;

    public void AddHealthPackToInventory() { }

    public void RemoveHealthPackFromInventory() { }

    public void AddTaserClipToInventory() { }

    public void RemoveTaserClipToInventory() { }

    internal void UpdateTaserCounter() { }

    public void ReloadTaserClip() { }

    public void HealRequested() { }

    public void ReloadTaserRequested() { }

    public AudioClip? GetRandomHurtSound() => null;

    public AudioClip? GetRandomLaserDmgAdditionalSound() => null;

    public AudioClip? GetRandomReloadSound() => null;

    /// <summary>
    /// Gives the one heal sound there is, or null if none is assigned.
    /// </summary>
    public AudioClip? GetRandomHealSound() => healSound;

    public void PlayDamageAdditionalSound(AudioClip? clip) { }

    public void PlayLeftHandHealAnim() { }

    public void PlayLeftHandButtonActivateAnim() { }

    public void PlayHitEffect() { }

    public void StopHitEffects() { }

    public void MidHitEffects() { }

    public void Vibrate() { }
}
