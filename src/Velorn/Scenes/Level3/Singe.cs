namespace Velorn.Scenes.Level3;

/// <summary>Costs whoever it touches a fixed part of his health, and then nothing for a moment.</summary>
internal sealed class Singe : Component
{
    private const float Damage = 20, Mercy = 1.2f;

    /// <summary>Those that share the moment with this one.</summary>
    public Singe[] others = [];

    /// <summary>Whether nothing happens to somebody whose eyes are there.</summary>
    public Predicate<Vector3> spares = static _ => false;

    private float coolUntil;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player" || Time.Now < coolUntil || PlayerHealth.Instance is not { } health
            || Controls.Instance is { } player && spares(player.view.Camera.Object.Position))
            return;
        coolUntil = Time.Now + Mercy;
        foreach (var one in others)
            one.coolUntil = coolUntil;
        health.Burn(Damage, Object.GetInParents<Laser_H_Controller>()?.Harm);
        StuckWatch.PlayerFailed();
    }
}
