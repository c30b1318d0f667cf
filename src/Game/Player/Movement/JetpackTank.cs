namespace Velorn.Game.Player;

/// <summary>The jetpack's fuel in seconds. It refills after a short rest.</summary>
public sealed class JetpackTank
{
    public const float BurnRate = 1.5f;
    public const float RechargeRate = 0.8f;

    /// <summary>At or below this much the fuel counts as low.</summary>
    private const float Low = 1.5f;

    public float Remaining;
    public float Capacity;

    /// <summary>Seconds of rest before the tank fills again.</summary>
    public float Cooldown = 0.5f;

    public bool IsLow => Remaining <= Low;

    public bool IsEmpty => Remaining <= 0;

    public float Level => Capacity > 0 ? Remaining / Capacity : 0;

    public void Burn(float seconds) => Remaining = MathF.Max(0, Remaining - seconds * BurnRate);

    /// <summary>Returns whether the tank has just become full.</summary>
    public bool Recharge(float seconds)
    {
        if (Remaining >= Capacity || Cooldown > 0)
            return false;
        Remaining = MathF.Min(Capacity, Remaining + seconds * RechargeRate);
        return Remaining >= Capacity;
    }

    public void Cool(float seconds) => Cooldown = MathF.Max(0, Cooldown - seconds);
}
