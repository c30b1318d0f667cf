namespace Velorn.Game.Player;

/// <summary>Riding a moving platform, and keeping its speed after leaving it.</summary>
internal sealed class PlatformRide(Controls player)
{
    public MovingPlatformController? Platform { get; private set; }

    public bool IsOn { get; private set; }

    /// <summary>Set by the platform that carries the player: its movement in the last step.</summary>
    public Vector3 Velocity;

    /// <summary>How far the platform moves him in this frame.</summary>
    public Vector3 Movement;

    /// <summary>The platform's speed that the player keeps in the air.</summary>
    public Vector3 Momentum;

    /// <summary>In the frame before.</summary>
    public bool WasOn { get; private set; }

    public bool GoesUp { get; private set; }

    public bool GoesDown { get; private set; }

    public void EndFrame() => WasOn = IsOn;

    /// <summary>The platform takes him no further in this frame.</summary>
    public void Rest() => Movement = Vector3.Zero;

    public void LoseMomentum() => Momentum = Vector3.Zero;

    public void JumpOff(Vector3 momentum)
    {
        Rest();
        Momentum = momentum;
    }

    /// <summary>Gravity holds him on a rising platform.</summary>
    public void ForgetRise() => GoesUp = false;

    public void CheckDirection(MovingPlatformController? below, bool groundFound)
    {
        GoesUp = GoesDown = false;
        var platform = below ?? Platform;
        if (groundFound && platform.Exists())
        {
            if (!platform.playerOnThisPlatform || !platform.currentlyMoving)
                return;
            GoesDown = platform.currentVelocity.Y < 0;
            GoesUp = platform.currentVelocity.Y > 0;
        }
        else if (Platform.Exists() && !groundFound)
        {
            player.landing.BeginLeaving();
        }
    }

    /// <summary>Joins a platform, changes to another one, or leaves (null).</summary>
    public void Change(MovingPlatformController? next)
    {
        var old = Platform;
        if (next == old)
            return;
        Movement = Vector3.Zero;
        if (old != null)
            old.playerOnThisPlatform = false;
        Platform = next;
        IsOn = next != null;

        if (next != null)
        {
            next.playerOnThisPlatform = true;
            player.jump.MeetGround();
            player.walk.RespondAsOnGround();
            if (old == null)
                player.push.StopFrom(next);
            return;
        }

        Velocity = Vector3.Zero;
        if (player.ground.IsGrounded() || player.ground.Object.Exists())
            return;
        player.walk.RespondAsInAir();
        if (!old.Exists() || !old.currentlyMoving || Momentum != Vector3.Zero)
            return;
        Momentum = 0.8f * old.Speed with { Y = 0 };
    }

    public void SlowDown()
    {
        if (player.ground.IsGrounded())
            return;
        var step = 6 * player.OwnDelta;
        var kept = Momentum;
        kept.Y = Smoothing.MoveTowards(kept.Y, 0, step);
        if (player.jetpack.IsFlying)
        {
            kept.X = Smoothing.MoveTowards(kept.X, 0, step);
            kept.Z = Smoothing.MoveTowards(kept.Z, 0, step);
        }
        Momentum = kept;
    }
}
