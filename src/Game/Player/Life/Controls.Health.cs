namespace Velorn.Game.Player;

/// <summary>Damage, the low-health warning, and the health bar.</summary>
public sealed partial class Controls
{
    /// <summary>Points a second by which the bar follows the health.</summary>
    private const float HealthEaseSpeed = 400;

    public float currentHP;
    public float currentMaxHP = 100;

    /// <summary>Health at or below this value counts as low.</summary>
    public float m_lowHealthThreshold = 40;
    public float healthBarTimer = 4;
    public const float healthBarDuration = 3;

    /// <summary>The health as the bar shows it: it follows the real one after a short pause.</summary>
    internal float m_hpToShow;
    internal const float m_lowHealthThresholdHS = 30;
    internal float healthModifyDelay;
    internal const float healthModifyInitialDelay = 0.5f;
    internal bool showHealthBar;

    private void EaseDisplayedHealth()
    {
        if (m_hpToShow != currentHP)
        {
            if (healthModifyDelay > 0)
                healthModifyDelay = MathF.Max(0, healthModifyDelay - Time.Delta);
            else
                m_hpToShow = Smoothing.MoveTowards(m_hpToShow, currentHP, HealthEaseSpeed * Time.Delta);
            return;
        }
        if (healthBarTimer <= 0 || TimeManipulator.IsRunning)
            return;
        healthBarTimer -= Time.Delta;
        if (healthBarTimer > 0 || currentHP <= m_lowHealthThresholdHS)
            return;
        DisplayHealthBar(false);
        healthBarTimer = 0;
    }

    /// <summary>All damage to the player goes through this method.</summary>
    public void DamageCharacter(int damage, bool _authorizePhysDeathCam, bool notifyPlayer)
    {
        if (!CanKillPlayer)
            return;
        var before = currentHP;
        currentHP -= damage;
        if (HealthBelowThreshold() && before > m_lowHealthThreshold && currentHP > 0)
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.LowHealth, InGameUIManager.NotificationColor.Red,
                0, 2, true);
            OnHasLowHealth();
        }
        if (!Hud.healthBarDisplayed)
            healthModifyDelay = healthModifyInitialDelay;
        ShowHealthForAWhile();
        if (currentHP <= 0)
        {
            currentHP = 0;
            KillCharacter(_authorizePhysDeathCam);
        }
        else if (notifyPlayer || HealthBelowThreshold() && currentHP < 10)
        {
            Utils.instance?.RumbleSequence(0.3f, 200, 200, 0.5f, 0.2f, 0.5f, 0.2f);
            m_hurtSoundsAudioSource?.Play(GetRandomHurtSound());
        }
        if (notifyPlayer || HealthBelowThreshold() && currentHP < 20)
            Flash("Hurt");
    }

    public void DamageCharacter(int damage) => DamageCharacter(damage, true, true);

    public void OnHitByLaser(float _damage)
    {
        DamageCharacter((int)MathF.Ceiling(_damage), true, true);
        PlayDamageAdditionalSound(GetRandomLaserDmgAdditionalSound());
        if (IsInHalloweenEvent())
            HalloweenManager.OnPlayerHitByLaser();
    }

    public void DisplayHealthBar(bool state)
    {
        showHealthBar = state;
        Hud.ShowHealthBar(state, false);
    }

    public void ResetHealthbarTimer() => healthBarTimer = healthBarDuration;

    private void ShowHealthForAWhile()
    {
        DisplayHealthBar(true);
        ResetHealthbarTimer();
    }

    public bool ShouldDisplayHealthBar()
    {
        if (!IsAlive() || inKinematic || inMiniGame)
            return false;
        return HealthBelowThreshold() || MathF.Abs(m_hpToShow - currentHP) > 1e-3f || TimeManipulator.IsRunning;
    }

    public bool HealthBelowThreshold() => currentHP <= m_lowHealthThreshold;

    public void OnHasLowHealth()
    {
        CancelCalls(nameof(OnHasNormalHealth));
        DisplayHealthBar(true);
        var isFast = TimeManipulator.IsRunning && TimeManipulator.Instance is { m_inPlayerPosession: true };
        PlayLoop(m_audioSourceAdditional1, isFast ? clips.FastHeartbeat : clips.SlowHeartbeat);
    }

    public void OnHasNormalHealth(bool _hideHealthBar)
    {
        DisplayHealthBar(!_hideHealthBar);
        StopLoop(m_audioSourceAdditional1);
        CancelCalls(nameof(OnHasNormalHealth));
        ResetHealthbarTimer();
    }

    public void OnHasNormalHealth() => OnHasNormalHealth(true);

    private void Flash(string image)
    {
        guiController?.SetHurtImage(image);
        guiController?.ShowHurtImage();
    }

    public AudioClip? GetRandomHurtSound() => PickRandom(clips.Hurt);

    public AudioClip? GetRandomLaserDmgAdditionalSound() => PickRandom(clips.Burn);

    public void PlayDamageAdditionalSound(AudioClip? clip)
    {
        if (clip == null || m_audioSourceAdditional3 is not { IsPlaying: false } source)
            return;
        source.Loop = false;
        source.PlayOnce(clip);
    }
}
