namespace Velorn.Game.Player;

/// <summary>Landing and leaving the ground.</summary>
internal sealed class Landing(Controls player)
{
    /// <summary>Running downhill faster than this, off a ramp steeper than this, starts further down the fall curve.</summary>
    private const float RampFallSpeed = -3.6f, RampFallSlope = 29f, RampFallRun = 7.9f;

    /// <summary>Seconds that he still counts as standing after the ground has ended, so that small gaps are no fall.</summary>
    private const float LeavingTime = 0.1f;

    /// <summary>The grounded state is applied: walking speeds, no jump, no fall.</summary>
    public bool IsDone;

    /// <summary>He is about to land, or to leave the ground.</summary>
    public bool IsUnderWay, IsLeaving;

    /// <summary>Seconds since the ground has ended.</summary>
    public float Waited;
    public float SecondsInAir;

    /// <summary>The capsule's last contact, kept until the next.</summary>
    public CapsuleContact? LastContact;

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
            Waited = 0;
        else if ((grounded || player.ground.IsNear) && !player.ground.WasGrounded && !IsDone && !player.jump.IsEarly())
            Arrive();

        if (!IsDone && IsUnderWay && player.jump.IsEarly())
            IsUnderWay = false;
        if (IsLeaving && player.ground.IsNear && player.ground.Object.Exists() && player.ground.Object.Tag == "Destructible")
            IsLeaving = false;

        if (!IsLeaving && !IsUnderWay)
        {
            Waited = 0;
            return;
        }
        if (IsUnderWay || Waited >= LeavingTime)
        {
            Waited = 0;
            if (IsUnderWay)
                LandNow();
            else
                LeaveNow();
        }
        Waited += Time.Delta;
    }

    public void Arrive()
    {
        if (player.jetpack.IsThrusting)
            return;
        Waited = 0;
        if (player.jump.IsUnderWay && !player.jump.HasJustBegun && player.jump.Seconds > 0.1f)
            player.jump.Stop();
        player.jetpack.Movement = Vector3.Zero;
        player.gravity.Movement = new Vector3(0, 0.1f * player.gravity.Speed, 0);
        player.ground.IsNear = player.ground.IsTouched = true;
        IsLeaving = player.jump.IsUnderWay = false;
        Set(true);
    }

    /// <summary>Grounds the player on what he touched last, or on the ground from which a late jump starts.</summary>
    public void LandNow(bool _considerTolerantAsGround = false)
    {
        Waited = 0;
        var ground = _considerTolerantAsGround && player.jumpKey.GroundBelow.Exists()
            ? player.jumpKey.GroundBelow
            : LastContact?.Object;
        if (!ground.Exists() || ground == player.ground.Object)
            return;
        player.ground.Object = ground;
        player.ride.Movement = player.ride.Momentum = Vector3.Zero;
        player.ride.Change(ground.Get<MovingPlatformController>() ?? ground.Get<MovingPlatformProxy>()?.movingPlatform);
        Set(true);
    }

    public void LeaveNow()
    {
        player.ground.Object = null;
        Waited = 0;
        player.ride.Movement = Vector3.Zero;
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
                player.jump.IsUnderWay = false;
            }
        }
        else if (!newState)
        {
            Leave();
        }
        else if (player.jetpack.IsThrusting)
        {
            // The ground only pushes a flying player up again.
            player.ground.Object = null;
            Waited = 0;
            if (player.jetpack.Movement.Y < 11)
                player.jetpack.Movement = new Vector3(0, 11, 0);
            Leave();
        }
        else
        {
            Land();
        }
    }

    private void Land()
    {
        player.jump.IsDouble = player.jump.HasJustDoubled = player.jump.IsFromCrouch = false;
        IsDone = true;
        player.walk.Movement.Y = 0;
        player.jump.MayDouble = true;
        player.jumpKey.IsAccepted = IsLeaving = false;
        player.ground.IsNear = player.ground.IsTouched = true;
        player.jetpack.WasUnderCeiling = false;
        player.CancelCalls(nameof(Controls.SetTaserFallingAnimation));
        player.walk.RespondAsOnGround();
        player.jump.Movement = player.ride.Momentum = Vector3.Zero;
        player.ride.Movement = Vector3.Zero;
        player.gunController?.PlayerIsFalling(false);
        player.gunController?.PlayerIsJumping(false);
        if (player.jump.IsUnderWay)
            player.jump.Stop();
        if (player.jetpack.IsFlying && !player.jetpack.IsThrusting)
        {
            player.jetpack.IsFlying = false;
            player.jumpKey.MayJump = true;
            player.jetpack.Movement = Vector3.Zero;
        }
        DipAfter(0.2f);
        SecondsInAir = 0;
        player.posture.Land();
        player.jumpKey.MayJump = true;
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
            player.gravity.Movement = Vector3.Zero;
            if (player.posture.IsRunning && player.ground.LastSlope >= RampFallSlope && player.ground.LastVelocity.Y <= RampFallSpeed
                && player.walk.OwnMovement.Length() > RampFallRun)
                SecondsInAir = 0.4f;
        }
        player.walk.RespondAsInAir();
        player.ride.Movement = Vector3.Zero;
        if (!player.posture.IsCrouched)
            player.walk.Speed = player.walk.AirSpeed;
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
            player.jetpack.Movement = Vector3.Zero;
        }
        SecondsInAir = 0;
    }

    public void LandOnPlatform(SceneObject touched, Vector3 direction)
    {
        if (player.jetpack.IsThrusting || player.jump.HasJustBegun || direction.Y > -0.5f || player.jump.IsUnderWay && player.jump.Seconds <= 0.2f
            || !player.jumpKey.GroundBelow.Exists() || IsUnderWay || IsDone && player.ground.IsGrounded())
            return;
        var platform = touched.Get<MovingPlatformProxy>()?.movingPlatform ?? touched.Get<MovingPlatformController>();
        if (!platform.Exists() || platform == player.ride.Platform
            || touched != player.jumpKey.GroundBelow && platform.Object != player.jumpKey.GroundBelow)
            return;
        IsLeaving = false;
        IsUnderWay = true;
        Waited = 1;
        LandNow();
        player.ride.Change(platform);
        player.ground.IsTouched = true;
        if (CameraBumps.Instance is { receptioning: false } bumps)
            bumps.StartReception();
    }

    public void TouchFloor(CapsuleContact contact)
    {
        if (Controls.IsInverted ? contact.MoveDirection.Y <= 0.9f : contact.MoveDirection.Y >= -0.9f)
            return;
        player.ground.Slope = Angles.Between(Controls.IsInverted ? -player.Object.Up : player.Object.Up, contact.Normal);
        player.ground.Point = player.ground.FromCapsule(contact.Point);
        if (contact.Object != player.ground.Object && IsDone && !player.jump.HasJustBegun)
            LandNow();
    }
}
