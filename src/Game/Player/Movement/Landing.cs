namespace Velorn.Game.Player;

/// <summary>Landing and leaving the ground.</summary>
internal sealed class Landing(Controls player)
{
    /// <summary>Running downhill faster than this, off a ramp steeper than this, starts further down the fall curve.</summary>
    private const float RampFallSpeed = -3.6f, RampFallSlope = 29f, RampFallRun = 7.9f;

    /// <summary>Seconds that he still counts as standing after the ground has ended, so that small gaps are no fall.</summary>
    private const float LeavingTime = 0.1f;

    /// <summary>Whoever touches the ground in flight rises at least so fast.</summary>
    private const float LiftFromGround = 11;

    /// <summary>Seconds since the ground has ended.</summary>
    private float waited;

    /// <summary>What the capsule touched last, kept until the next contact.</summary>
    private SceneObject? lastTouched;

    /// <summary>The grounded state is applied: walking speeds, no jump, no fall.</summary>
    public bool IsDone { get; private set; }

    /// <summary>He is about to land.</summary>
    public bool IsUnderWay { get; private set; }

    /// <summary>He is about to leave the ground.</summary>
    public bool IsLeaving { get; private set; }

    public float SecondsInAir { get; private set; } = 2;

    private Clock Time => player.World.Time;

    /// <summary>Decides at the end of a frame whether the player lands or leaves the ground.</summary>
    public void Settle()
    {
        var grounded = player.ground.IsGrounded();
        IsLeaving = player.jump.HasJustBegun || !grounded && !player.ground.IsNear && IsDone
            && !player.ride.GoesUp && !player.ride.GoesDown;
        IsUnderWay = (grounded || player.ground.IsNear || player.ride.IsOn) && !IsDone
            && !player.jump.HasJustBegun && !player.jetpack.IsThrusting;

        if (player.ground.WasGrounded && !grounded && !player.ground.IsNear && !player.ground.Object.Exists() && !IsUnderWay)
            waited = 0;
        else if ((grounded || player.ground.IsNear) && !player.ground.WasGrounded && !IsDone && !player.jump.IsEarly())
            Arrive();

        if (!IsDone && IsUnderWay && player.jump.IsEarly())
            IsUnderWay = false;
        if (IsLeaving && player.ground.IsNear && player.ground.Object.Exists() && player.ground.Object.Tag == "Destructible")
            IsLeaving = false;

        if (!IsLeaving && !IsUnderWay)
        {
            waited = 0;
            return;
        }
        if (IsUnderWay || waited >= LeavingTime)
        {
            waited = 0;
            if (IsUnderWay)
                LandNow();
            else
                LeaveNow();
        }
        waited += Time.Delta;
    }

    public void WaitAnew() => waited = 0;

    public void CountAnew() => SecondsInAir = 0;

    /// <summary>He jumps: whatever was to happen with the ground does not.</summary>
    public void Cancel()
    {
        IsLeaving = IsUnderWay = false;
        WaitAnew();
    }

    /// <summary>The ground has not ended after all.</summary>
    public void Stay() => IsLeaving = false;

    /// <summary>His platform has gone from under his feet.</summary>
    public void BeginLeaving() => (IsLeaving, IsUnderWay) = (true, false);

    public void Arrive()
    {
        if (player.jetpack.IsThrusting)
            return;
        waited = 0;
        if (player.jump.IsUnderWay && !player.jump.HasJustBegun && player.jump.Seconds > 0.1f)
            player.jump.Stop();
        player.jetpack.LoseLift();
        player.gravity.Pull(0.1f * player.gravity.FullFall);
        player.ground.Touch();
        IsLeaving = false;
        player.jump.MeetGround();
        Set(true);
    }

    /// <summary>Grounds the player on what he touched last, or on the ground from which a late jump starts.</summary>
    public void LandNow(bool _considerTolerantAsGround = false)
    {
        waited = 0;
        var ground = _considerTolerantAsGround && player.jumpKey.GroundBelow.Exists()
            ? player.jumpKey.GroundBelow
            : lastTouched;
        if (!ground.Exists() || ground == player.ground.Object)
            return;
        player.ground.StandOn(ground);
        player.ride.Rest();
        player.ride.LoseMomentum();
        player.ride.Change(MovingPlatformController.Carrying(ground));
        Set(true);
    }

    public void LeaveNow()
    {
        player.ground.StandOn(null);
        waited = 0;
        player.ride.Rest();
        player.ride.Change(null);
        Set(false);
    }

    /// <summary>Applies or removes the grounded state.</summary>
    public void Set(bool newState)
    {
        if (newState == IsDone)
        {
            if (newState)
            {
                SecondsInAir = 0;
                player.jump.MeetGround();
            }
        }
        else if (!newState)
        {
            Leave();
        }
        else if (player.jetpack.IsThrusting)
        {
            // The ground only pushes a flying player up again.
            player.ground.StandOn(null);
            waited = 0;
            player.jetpack.LiftAtLeast(LiftFromGround);
            Leave();
        }
        else
        {
            Land();
        }
    }

    private void Land()
    {
        IsDone = true;
        IsLeaving = false;
        player.jumpKey.Withdraw();
        player.ground.Touch();
        player.CancelCalls(nameof(Controls.SetTaserFallingAnimation));
        player.walk.Land();
        player.ride.Rest();
        player.ride.LoseMomentum();
        player.gunController?.PlayerIsFalling(false);
        player.gunController?.PlayerIsJumping(false);
        player.jump.Land();
        player.jetpack.Land();
        DipAfter(0.2f);
        SecondsInAir = 0;
        player.posture.Land();
        player.jumpKey.Allow(true);
        if (!DeviceInUse.ReplacesTouch)
            Controls.Hud.SetJumpButtonText();
    }

    private void Leave()
    {
        IsDone = false;
        SecondsInAir = 0;
        if (!player.jetpack.IsThrusting && !player.jump.IsUnderWay)
        {
            player.gunController?.PlayerIsFalling(true);
            player.gravity.Pull(0);
            if (player.posture.IsRunning && player.ground.LastSlope >= RampFallSlope && player.ground.LastVelocity.Y <= RampFallSpeed
                && player.walk.OwnMovement.Length() > RampFallRun)
                SecondsInAir = 0.4f;
        }
        player.walk.LeaveGround();
        player.ride.Rest();
    }

    /// <summary>The camera dips after a long time in the air, unless he used the jetpack.</summary>
    public void DipAfter(float secondsInAir)
    {
        if (SecondsInAir > secondsInAir && !player.jetpack.IsThrusting && (player.ground.IsGrounded() || player.ride.IsOn))
            CameraBumps.Instance?.StartReception();
    }

    public void CountTimeInAir()
    {
        if (!player.ground.IsGrounded() && !player.ride.IsOn)
        {
            SecondsInAir += Time.Delta;
            return;
        }
        if (!player.jetpack.IsThrusting && !IsDone)
        {
            DipAfter(0.25f);
            player.jetpack.LoseLift();
        }
        SecondsInAir = 0;
    }

    public void Touch(CapsuleContact contact)
    {
        lastTouched = contact.Object;
        LandOnPlatform(contact.Object, contact.MoveDirection);
    }

    private void LandOnPlatform(SceneObject touched, Vector3 direction)
    {
        if (player.jetpack.IsThrusting || player.jump.HasJustBegun || direction.Y > -0.5f || player.jump.IsUnderWay && player.jump.Seconds <= 0.2f
            || !player.jumpKey.GroundBelow.Exists() || IsUnderWay || IsDone && player.ground.IsGrounded())
            return;
        var platform = MovingPlatformController.Carrying(touched);
        if (!platform.Exists() || platform == player.ride.Platform
            || touched != player.jumpKey.GroundBelow && platform.Object != player.jumpKey.GroundBelow)
            return;
        IsLeaving = false;
        IsUnderWay = true;
        waited = 1;
        LandNow();
        player.ride.Change(platform);
        player.ground.Touch();
        if (CameraBumps.Instance is { receptioning: false } bumps)
            bumps.StartReception();
    }

    public void TouchFloor(CapsuleContact contact)
    {
        if (Controls.IsInverted ? contact.MoveDirection.Y <= 0.9f : contact.MoveDirection.Y >= -0.9f)
            return;
        player.ground.Feel(contact);
        if (contact.Object != player.ground.Object && IsDone && !player.jump.HasJustBegun)
            LandNow();
    }
}
