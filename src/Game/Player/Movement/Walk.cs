namespace Velorn.Game.Player;

/// <summary>Walking: a velocity that follows the keys, the stick or the finger.</summary>
internal sealed class Walk(Controls player)
{
    /// <summary>Below this speed there are no steps.</summary>
    public const float SlowestStep = 0.2f;
    private const float UsualSpeed = 5.5f;
    private const float CrouchSpeedFactor = 0.4f;
    private const float AirAcceleration = 2;
    private const float AirDeceleration = 7;

    /// <summary>Walking into a wall at a steeper angle than this stops the player; otherwise he slides along it.</summary>
    private const float HeadOn = -0.9f;

    public float GroundAcceleration = 4;
    public float GroundDeceleration = 15;

    /// <summary>The response curves of a stick, sideways and forward; also used for looking.</summary>
    public Curve SideResponse = new();
    public Curve ForwardResponse = new();

    /// <summary>In every direction.</summary>
    public float Speed, AirSpeed;

    /// <summary>He walks at half speed and can't jump.</summary>
    public bool IsWeakened;

    /// <summary>The velocity, with what pushes him.</summary>
    public Vector3 Movement;

    /// <summary>This frame's walking, for the camera, the steps and the taser.</summary>
    public Vector3 OwnMovement;

    /// <summary>On the ground or in the air, whichever he is.</summary>
    public float Acceleration = 4, Deceleration = 15;

    /// <summary>Seconds of walking, 1 at most.</summary>
    private float seconds;

    /// <summary>Seconds for which he has been asked to walk along each axis, and not to.</summary>
    public float ForwardTime, ForwardStopTime, SideStopTime;
    private float sideTime;

    /// <summary>He has just slowed down to turn back, which happens once.</summary>
    private bool hasTurnedBack;

    /// <summary>The speed reached by walking in the last move, without pushes or what carried him.</summary>
    public float CoveredSpeed;

    private Clock Time => player.World.Time;

    public void SetWeakened(bool state)
    {
        IsWeakened = state;
        TakeNormalSpeed();
        player.jumpKey.MayJump = !state;
    }

    public void TakeNormalSpeed() => ScaleSpeeds(1, 1);

    public void TakeCrouchSpeed() => ScaleSpeeds(CrouchSpeedFactor, 1);

    public void ScaleSpeeds(float onGround, float inAir)
    {
        var speed = IsWeakened ? UsualSpeed / 2 : UsualSpeed;
        (Speed, AirSpeed) = (speed * onGround, speed * inAir);
    }

    public void Move()
    {
        var input = Input();
        var wish = player.Object.DirectionToWorld(new Vector3(input.X, 0, input.Y));
        NoteTurningBack(player.character.Velocity with { Y = 0 }, wish);

        var top = Speed * player.GetSpeedUpgradeMultiplier();
        var deadZone = Controls.UsesTouchControls ? 0.05f : 0.2f;
        var own = player.Object.DirectionToLocal(Movement);
        var request = new Vector3(
            RequestSpeed(input.X, deadZone, SideResponse, top, own.X, ref sideTime, ref SideStopTime),
            0,
            RequestSpeed(input.Y, deadZone, ForwardResponse, top, own.Z, ref ForwardTime, ref ForwardStopTime));

        Movement += player.Object.DirectionToWorld(request) * Math.Clamp(player.OwnDelta * Acceleration, 0, 1);
        if (Movement.LengthSquared() > top * top)
            Movement *= top / Movement.Length();
        SlowDown(input.X, input.Y);
        OwnMovement = Movement;
    }

    /// <summary>Side and forward input from -1 to 1: from the keys or stick, or from the finger on the screen.</summary>
    public Vector2 Input()
    {
        if (!Controls.UsesTouchControls)
        {
            var value = Controls.Actions.Move.Value;
            return value.LengthSquared() < 1e-10f ? Vector2.Zero : value;
        }
        return player.guiController?.movementJoystick is { drawing: true, displayedFor: > 0.05f } stick
            && player.fingers.Walking != Fingers.None
                ? stick.deltaFromCenter / stick.dynamicRadius
                : Vector2.Zero;
    }

    private void NoteTurningBack(Vector3 motion, Vector3 wish)
    {
        var agreement = Vector3.Dot(motion, wish);
        if (agreement > 0 || wish == Vector3.Zero)
            hasTurnedBack = false;
        if (agreement >= -0.15f || motion.Length() <= 0.1f || seconds <= 0 || hasTurnedBack)
            return;
        sideTime = ForwardTime = 0;
        ForwardStopTime = SideStopTime = 2;
        hasTurnedBack = true;
    }

    /// <summary>The speed requested along one axis: zero when the player is already that fast.</summary>
    private float RequestSpeed(float input, float deadZone, Curve response, float top, float present,
        ref float movementTime, ref float stopTime)
    {
        if (input == 0 || MathF.Abs(input) <= deadZone)
        {
            movementTime = 0;
            stopTime += player.OwnDelta;
            return 0;
        }
        stopTime = 0;
        movementTime += player.OwnDelta;
        var isFastEnough = MathF.Abs(present) >= MathF.Abs(input) * top && MathF.Sign(present) == MathF.Sign(input);
        return isFastEnough ? 0 : top * Controls.GetJoystickValueWithTolerance(input, deadZone, response);
    }

    /// <summary>Slows down along each axis without input.</summary>
    private void SlowDown(float h, float v)
    {
        var vertical = Movement.Y;
        var releasedSide = MathF.Abs(h) <= 0.3f;
        var releasedForward = MathF.Abs(v) <= 0.2f;
        if (releasedSide || releasedForward)
        {
            var own = player.Object.DirectionToLocal(Movement with { Y = 0 });
            var step = player.OwnDelta * Deceleration;
            if (releasedForward)
                own.Z = Settle(Smoothing.MoveTowards(own.Z, 0, step), 1e-5f);
            if (releasedSide)
                own.X = Settle(Smoothing.MoveTowards(own.X, 0, step), 1e-5f);
            Movement = player.Object.DirectionToWorld(own with { Y = 0 });
        }
        // Only pushes add a vertical part, and it fades by itself.
        Movement.Y = player.ground.IsBlockedAbove()
            ? 0
            : Settle(Smoothing.MoveTowards(vertical, 0, 5 * player.OwnDelta), 0.25f);
    }

    private static float Settle(float value, float smallest) => MathF.Abs(value) < smallest ? 0 : value;

    public void CountTime()
    {
        if (player.movingCharacter)
            seconds = MathF.Min(1, seconds + player.OwnDelta);
        else
            ForgetInput();
    }

    public void ForgetInput() => seconds = sideTime = ForwardTime = 0;

    public void ForgetTimes()
    {
        ForgetInput();
        ForwardStopTime = SideStopTime = 0;
    }

    public bool IsStopping() =>
        SideStopTime == 0 && ForwardStopTime > 0.05f
        || SideStopTime > 0.05f && (ForwardStopTime > 0.05f || ForwardStopTime == 0);

    /// <summary>The speed reached by walking: zero when walking against a wall.</summary>
    public float ReachedSpeed() => MathF.Min((OwnMovement with { Y = 0 }).Length(), CoveredSpeed);

    public void RespondAsOnGround() => (Acceleration, Deceleration) = (GroundAcceleration, GroundDeceleration);

    public void RespondAsInAir() => (Acceleration, Deceleration) = (AirAcceleration, AirDeceleration);

    public void TellTaser()
    {
        if (!player.gunController.Exists())
            return;
        var speed = ReachedSpeed();
        var walks = player.movingCharacter && speed > SlowestStep && !player.jump.HasJustBegun && (player.ground.IsGrounded() || player.ride.IsOn);
        player.gunController.PlayerIsWalking(walks, walks ? speed : 0);
    }

    public void SlowAfterLanding()
    {
        var landed = player.ground.IsGrounded()
            || (player.ride.IsOn || player.ride.Platform.Exists()) && !player.ride.WasOn;
        if (!landed || player.ground.WasGrounded)
            return;
        seconds = MathF.Min(seconds, 0.5f);
    }

    public void NoteCoveredWay(Vector3 covered, Vector3 walked)
    {
        if (Time.Delta > 0 && Vector3.Dot(covered, walked with { Y = 0 }) > 0)
            CoveredSpeed = (covered with { Y = 0 }).Length() / Time.Delta;
    }

    public void TouchWall(CapsuleContact contact)
    {
        var (normal, direction) = (contact.Normal, contact.MoveDirection);
        if (MathF.Abs(normal.X) < 0.1f && MathF.Abs(normal.Z) < 0.1f || contact.Object == player.ground.Object
            || Vector3.Dot(normal, direction) > HeadOn)
            return;
        // Slow frames take off more, or the player would speed up against the wall.
        var loss = MathF.Max(1, Time.Delta * 60);
        var walking = Movement with { Y = 0 };
        // While walking or being carried, the player only loses the speed that goes into the wall. Otherwise the several walls
        // of a corner would throw him back. While standing, he may be pushed back by what presses on him.
        if (OwnMovement != Vector3.Zero || Vector3.Dot(player.carriedWay, direction) > 0)
            loss = Math.Clamp(Vector3.Dot(walking, direction), 0, loss);
        walking -= direction * loss;
        Movement = walking.LengthSquared() < 1 ? Vector3.Zero : walking;
        seconds = 0;
    }
}
