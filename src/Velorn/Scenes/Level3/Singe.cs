namespace Velorn.Scenes.Level3;

/// <summary>Costs whoever it touches a fixed part of his health, and then nothing for a moment.</summary>
internal sealed class Singe : Component
{
    private const float Damage = 40, Mercy = 1.2f;

    /// <summary>Those that share the moment with this one.</summary>
    public Singe[] others = [];

    private float coolUntil;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player" || Time.Now < coolUntil || PlayerHealth.Instance is not { } health)
            return;
        coolUntil = Time.Now + Mercy;
        foreach (var one in others)
            one.coolUntil = coolUntil;
        health.Burn(Damage, Object.Position);
        StuckWatch.PlayerFailed();
    }
}
