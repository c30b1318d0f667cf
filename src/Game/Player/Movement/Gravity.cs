namespace Velorn.Game.Player;

/// <summary>Gravity is a vertical speed that depends on the time in the air, not an acceleration.</summary>
internal sealed class Gravity(Controls player)
{
    /// <summary>How fast the feet follow ground that drops away, at least.</summary>
    private const float SteppingDown = 2;
    public const float WorldGravity = -9.81f;

    /// <summary>The speed of a full fall under normal gravity.</summary>
    public const float FullSpeed = -WorldGravity * Controls.originalGravityMultiplier;

    public float Multiplier = Controls.originalGravityMultiplier;

    /// <summary>The fall's share of the full speed over the seconds in the air.</summary>
    public Curve Growth = new();

    /// <summary>The vertical speed in this frame, negative when falling.</summary>
    public float Speed { get; private set; }

    private Clock Time => player.World.Time;

    /// <summary>The speed of a full fall, negative.</summary>
    public float FullFall => WorldGravity * Multiplier;

    public void Apply()
    {
        if (!player.hasArrived)
            return;
        if (Time.SinceLevelLoad < 0.4f || player.m_initializing)
        {
            Speed = 0;
            player.jump.LoseSpeed();
            player.jetpack.LoseLift();
            player.jetpack.Forget();
            return;
        }

        player.ride.ForgetRise();
        if (player.jump.IsUnderWay)
        {
            if (player.landing.SecondsInAir > 0)
                Pull(FullFall);
        }
        else if (IsSupported())
        {
            if (!player.jetpack.IsThrusting && (player.ground.IsGrounded() || player.ground.IsNear || player.ride.IsOn
                || player.landing.IsDone || player.landing.SecondsInAir < 0.1f))
                Pull(0.1f * FullFall);
            else if (player.landing.SecondsInAir > 0)
                Pull(FullFall);
        }
        else
        {
            // Using the middle of the frame makes a fall the same at any frame rate.
            Pull(FullFall * Growth.At(player.landing.SecondsInAir + Time.Delta / 2));
            player.ground.ForgetSlope();
        }

        if (player.jump.IsUnderWay || player.jetpack.IsThrusting || !player.ground.IsNear)
            return;
        if (player.ground.Slope is > 15 and < 70 || player.ground.IsJumpRamp)
            Pull(0.9f * FullFall);
        else
            FollowGround();
    }

    private bool IsSupported() =>
        player.ground.IsGrounded() || player.ground.IsNear || player.landing.IsDone || player.ride.IsOn
        || player.jetpack.IsThrusting || player.jetpack.HasJustStopped || player.jetpack.Lift > 0 || player.hover.IsOn
        || player.jetpack.IsFlying;

    /// <summary>
    /// Ground that drops away by less than the ray reaches does not end the standing: the feet follow it, as fast
    /// as they would fall.
    /// </summary>
    private void FollowGround()
    {
        if (player.ground.Gap <= GroundCheck.TouchingGap || player.character.Grounded || Time.Delta <= 0)
            return;
        var fall = MathF.Max(SteppingDown, -player.character.Velocity.Y - FullFall * Time.Delta);
        Pull(-MathF.Min(player.ground.Gap / Time.Delta, fall));
    }

    public void Pull(float speed) => Speed = speed;
}
