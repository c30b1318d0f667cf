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
    public Vector3 Movement;

    private Clock Time => player.World.Time;

    /// <summary>The speed of a full fall, negative.</summary>
    public float Speed => WorldGravity * Multiplier;

    public void Apply()
    {
        if (!Controls.PlayerAtFinalSavedPos || !Controls.QuickloadFinished)
            return;
        if (Time.SinceLevelLoad < 0.4f || player.m_initializing)
        {
            Movement = player.jump.Movement = player.jetpack.Movement = Vector3.Zero;
            player.jetpack.IsAskedFor = false;
            return;
        }

        player.ride.GoesUp = false;
        if (player.jump.IsUnderWay)
        {
            if (player.landing.SecondsInAir > 0)
                SetSpeed(Speed);
        }
        else if (IsSupported())
        {
            if (!player.jetpack.IsThrusting && (player.ground.IsGrounded() || player.ground.IsNear || player.ride.IsOn
                || player.landing.IsDone || player.landing.SecondsInAir < 0.1f))
                SetSpeed(0.1f * Speed);
            else if (player.landing.SecondsInAir > 0)
                SetSpeed(Speed);
        }
        else
        {
            // Using the middle of the frame makes a fall the same at any frame rate.
            SetSpeed(Speed * Growth.At(player.landing.SecondsInAir + Time.Delta / 2));
            player.ground.Slope = 0;
        }

        if (player.jump.IsUnderWay || player.jetpack.IsThrusting || !player.ground.IsNear)
            return;
        if (player.ground.Slope is > 15 and < 70 || player.ground.IsJumpRamp)
            SetSpeed(0.9f * Speed);
        else
            FollowGround();
    }

    private bool IsSupported() =>
        player.ground.IsGrounded() || player.ground.IsNear || player.landing.IsDone || player.ride.IsOn
        || player.jetpack.IsThrusting || player.jetpack.HasJustStopped || player.jetpack.Movement.Y > 0 || player.hover.IsOn
        || player.jetpack.IsFlying;

    /// <summary>
    /// Ground that drops away by less than the ray reaches does not end the standing: the feet follow it, as fast
    /// as they would fall.
    /// </summary>
    private void FollowGround()
    {
        if (player.ground.Gap <= GroundCheck.TouchingGap || player.character.Grounded || Time.Delta <= 0)
            return;
        var fall = MathF.Max(SteppingDown, -player.character.Velocity.Y - Speed * Time.Delta);
        SetSpeed(-MathF.Min(player.ground.Gap / Time.Delta, fall));
    }

    private void SetSpeed(float speed) => Movement = new Vector3(0, speed, 0);
}
