namespace Velorn.Game.Player;

/// <summary>A jump in the air: its start, its rise and its end.</summary>
internal sealed class Jump(Controls player)
{
    /// <summary>The jump's upward speed over its time, as a factor of the force; gravity is taken off it.</summary>
    public Curve Rise = new();

    /// <summary>When the jump reaches its highest point. From then on, a held key starts the jetpack.</summary>
    public float PeakTime;

    /// <summary>The force of a jump from level ground.</summary>
    private const float UsualForce = 2;

    private float force = UsualForce;
    private bool isFromCrouch;

    /// <summary>A second jump in the air is still to be had.</summary>
    private bool mayDouble = true;
    private bool isDouble;

    /// <summary>From the start until he lands.</summary>
    public bool IsUnderWay { get; private set; }

    /// <summary>The jump started in this frame.</summary>
    public bool HasJustBegun { get; private set; }

    /// <summary>The second jump in the air has been asked for, and has not started yet.</summary>
    public bool HasJustDoubled { get; private set; }

    /// <summary>Since the start.</summary>
    public float Seconds { get; private set; }

    /// <summary>Upwards, in metres a second.</summary>
    public float Speed { get; private set; }

    private Clock Time => player.World.Time;

    public void PlaySounds()
    {
        if (Loudness.IsDialogSpoken)
            return;
        player.m_jumpSoundsAudioSource?.Play(player.GetRandomJumpSound());
        player.gameCamAudioSource?.PlayOnce(player.clips.JumpAir);
    }

    public void Start()
    {
        if (Time.SinceLevelLoad < 0.4f)
            return;
        if (player.jetpack.IsThrusting || player.jetpack.IsFlying)
            player.jetpack.End();
        Seconds = Speed = 0;
        player.lessons.Hide(InGameUIManager.Tutorials.JUMP);
        player.gunController?.PlayerIsJumping(true);
        player.CallLater(nameof(Controls.SetTaserFallingAnimation), 0.3f);
        // Read first: leaving the ground clears the slope and the ground.
        var startingForce = StartingForce();
        var momentum = TakePlatformSpeed();

        HasJustBegun = IsUnderWay = true;
        player.jumpKey.Withdraw();
        player.landing.Cancel();
        player.gravity.Pull(player.gravity.FullFall);
        var startsLate = !player.ground.IsNear && !player.ground.Object.Exists() && player.landing.SecondsInAir < JumpKey.LateJumpTime;
        if (player.landing.IsDone)
            player.landing.LeaveNow();
        player.ride.JumpOff(momentum);
        if (startsLate)
            player.landing.CountAnew();
        force = startingForce;
        player.ground.ForgetSlope();
        player.jumpKey.Use();
        HasJustDoubled = false;
    }

    /// <summary>The speed that a moving platform gives to the jump.</summary>
    private Vector3 TakePlatformSpeed()
    {
        if (!player.ride.IsOn || player.ride.Platform is not { currentlyMoving: true, playerOnThisPlatform: true, JumpSpeed: > 0 } platform)
            return Vector3.Zero;
        var speed = Controls.Unit(player.ride.Velocity) * platform.JumpSpeed;
        var goesAlong = Angles.Between(player.walk.OwnMovement with { Y = 0 }, speed with { Y = 0 }) <= 120;
        if (player.movingCharacter)
            speed = goesAlong ? new Vector3(speed.X / 2, speed.Y, speed.Z / 2) : new Vector3(0, speed.Y, 0);
        speed.Y = platform.LiftOfJump(speed.Y);
        return speed;
    }

    /// <summary>The jump's force. It is greater when running up a ramp made for jumping.</summary>
    private float StartingForce()
    {
        var result = UsualForce;
        var hasGround = player.landing.IsDone || player.ground.IsNear || player.ground.Object.Exists();
        if (hasGround && player.ground.IsJumpRamp && player.ground.Slope > 15 && player.walk.OwnMovement.Length() > 0.5f)
        {
            var (rise, speed) = player.posture.IsGettingUp() ? (0.02f, 0.02f) : player.posture.IsCrouched ? (0.6f, 0.6f) : (0.9f, 1f);
            var motion = player.character.Velocity;
            var rises = Controls.IsInverted ? motion.Y < -rise : motion.Y > rise;
            if (rises && motion.Length() > speed)
            {
                var run = Math.Clamp(0.2f * player.walk.Movement.Length(), 0, 1.8f);
                result *= 1 + run * player.ground.Slope * 0.005f;
            }
        }
        return isDouble || HasJustDoubled ? UsualForce * 1.05f : result;
    }

    public void Move()
    {
        if (!IsUnderWay)
            return;
        var frameTime = player.OwnDelta;
        if (player.ground.IsBlockedAbove())
            Interrupt();
        // Using the middle of the frame makes a jump the same height at any frame rate.
        Speed = Rise.At(Seconds + frameTime / 2) * force * (isFromCrouch ? 1.058f : 1);
        if (!HasJustBegun && (player.jetpack.IsThrusting || player.jetpack.IsFlying))
            Speed = 0;
        Seconds += frameTime;
        player.jetpack.AskInJump();
    }

    /// <summary>A ceiling stops the rise: the jump continues from its highest point.</summary>
    private void Interrupt()
    {
        Seconds = MathF.Max(Seconds, PeakTime);
        player.CancelCalls(nameof(Controls.AuthorizeJumpSafety));
        player.CallRepeatedly(nameof(Controls.AuthorizeJumpSafety), 0.2f, 1);
    }

    public void Stop()
    {
        IsUnderWay = false;
        Speed = Seconds = 0;
        player.landing.DipAfter(0.2f);
        player.landing.CountAnew();
    }

    public void BeginFrame() => HasJustBegun = false;

    /// <summary>The jump about to start keeps his posture, although he gets up for it.</summary>
    public void NotePosture() => isFromCrouch = player.posture.IsCrouched;

    /// <summary>There is ground below him again. What is left of the speed goes when he lands.</summary>
    public void MeetGround() => IsUnderWay = false;

    public void LoseSpeed() => Speed = 0;

    public void Land()
    {
        isDouble = HasJustDoubled = isFromCrouch = false;
        mayDouble = true;
        Speed = 0;
        if (IsUnderWay)
            Stop();
    }

    /// <summary>The player is still taking off, so close ground doesn't count as a landing.</summary>
    public bool IsEarly()
    {
        if (HasJustBegun)
            return true;
        if (!IsUnderWay || Seconds > 0.2f)
            return false;
        var rises = Controls.IsInverted ? player.character.Velocity.Y < -0.1f : player.character.Velocity.Y > 0.1f;
        return rises || Seconds < 0.1f;
    }

    public bool Double()
    {
        if (!Controls.m_hasDoubleJumpSkill || !mayDouble || player.jetpack.IsAskedFor || player.jetpack.IsThrusting)
            return false;
        isDouble = HasJustDoubled = true;
        mayDouble = false;
        player.jetpack.LoseLift();
        LoseSpeed();
        return true;
    }
}
