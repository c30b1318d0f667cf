namespace Velorn.Game.Devices;

/// <summary>A volume that damages the player continuously: flames, acid, steam.</summary>
public sealed class DOT : Component
{
    /// <summary>Damage steps a second. Each is at least one point.</summary>
    private const float Portions = 60;

    /// <summary>Seconds between two sounds of pain.</summary>
    private const float CryPause = 0.6f;

    [NotCopied] private Routine? m_damageRoutine;

    /// <summary>Damage a second. The least is one point a step.</summary>
    public float DPS = 10;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == "Player")
            StartDamaging();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == "Player")
            StopDamaging();
    }

    protected override void OnDisable() => StopDamaging();

    public void StartDamaging()
    {
        if (Object.ActiveInHierarchy)
            m_damageRoutine ??= StartRoutine(Damage());
    }

    public void StopDamaging()
    {
        StopRoutine(m_damageRoutine);
        m_damageRoutine = null;
    }

    /// <summary>From the nearest point of its volume: a flame at the player's feet hurts from below.</summary>
    private Harm HarmTo(Vector3 eyes) => Get<Collider>() is { } zone
        ? Harm.Within(HarmKind.Flames, zone.Bounds, zone.ClosestPoint(eyes))
        : new Harm(HarmKind.Flames, Object.Position);

    private IEnumerator<Wait> Damage()
    {
        // The first damage comes at once.
        var (owed, quiet) = (1f, CryPause);
        while (true)
        {
            if (Controls.Instance is { control.IsPaused: false, control.IsWatching: false, control.IsInMiniGame: false } player)
            {
                var portions = (int)owed;
                owed -= portions;
                var cries = quiet >= CryPause;
                if (portions > 0)
                    player.health.Damage(portions * (int)MathF.Ceiling(DPS / Portions), HarmTo(player.view.Head.Position), cries);
                quiet = cries ? 0 : quiet + Time.Delta;
                owed += Time.Delta * Portions;
            }
            yield return Wait.NextFrame;
        }
    }
}
