namespace Velorn.Game.Player;

/// <summary>Access to <see cref="PlayerHealth"/>.</summary>
public sealed partial class Controls
{
    public float currentHP
    {
        get => health.Points;
        set => health.Points = value;
    }

    public float currentMaxHP => health.Full;

    public float m_lowHealthThreshold => health.Low;

    public float healthBarTimer => health.BarSeconds;

    public void DamageCharacter(int damage, bool _authorizePhysDeathCam, bool notifyPlayer) => health.Damage(damage, _authorizePhysDeathCam, notifyPlayer);

    public void DamageCharacter(int damage) => health.Damage(damage);

    public void OnHitByLaser(float _damage)
    {
        health.Damage((int)MathF.Ceiling(_damage), true, true);
        health.PlayPain(GetRandomLaserDmgAdditionalSound());
        if (IsInHalloweenEvent())
            HalloweenManager.OnPlayerHitByLaser();
    }

    public void DisplayHealthBar(bool state) => health.ShowBar(state);

    public void ResetHealthbarTimer() => health.KeepBar();

    public bool ShouldDisplayHealthBar() => health.MustShowBar();

    public bool HealthBelowThreshold() => health.IsLow();

    public void OnHasNormalHealth(bool _hideHealthBar)
    {
        health.ShowBar(!_hideHealthBar);
        StopLoop(health.Heartbeat);
        CancelCalls(nameof(OnHasNormalHealth));
        health.KeepBar();
    }

    public void OnHasNormalHealth() => OnHasNormalHealth(true);

    internal void Flash(string image)
    {
        guiController?.SetHurtImage(image);
        guiController?.ShowHurtImage();
    }

    public AudioClip? GetRandomHurtSound() => PickRandom(clips.Hurt);

    public AudioClip? GetRandomLaserDmgAdditionalSound() => PickRandom(clips.Burn);
}
