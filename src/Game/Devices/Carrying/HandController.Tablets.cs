namespace Velorn.Game.Devices;

/// <summary>In the air, a tablet is held low and aside, because it would hide where the player is going to land.</summary>
public sealed partial class HandController
{
    /// <summary>Seconds off the ground without the jetpack from which it counts as a flight: longer than a jump.</summary>
    private const float JumpTime = 0.8f;

    private static readonly Vector3 aside = new(0.26f, -0.3f, -0.06f);

    /// <summary>How far it is lowered, from 0 to 1.</summary>
    private float lowered, loweringRate;

    private void HoldTablet(Controls player)
    {
        var isInAir = player.jetpack.IsFlying || player.landing.SecondsInAir > JumpTime;
        var before = lowered;
        lowered = Smoothing.Damp(lowered, isInAir ? 1 : 0, ref loweringRate, 0.15f, Time.Delta);
        handTablet?.LocalPosition += aside * (lowered - before);
    }
}
