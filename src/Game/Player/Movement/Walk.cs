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

    /// <summary>Whoever lets go in fast flight over an abyss glides on a little: he must not fall short of the next roof.</summary>
    private const float GlideDeceleration = 3.5f, SlowestGlide = 3;

    /// <summary>With a floor below him, so many metres deep at most, he brakes as in a jump: he means to land there, and not to fly past it.</summary>
    private const float LandingHeight = 24;

    /// <summary>
    /// Walking into a wall at a steeper angle than this stops the player; otherwise he slides along it, the slower the steeper.
    /// </summary>
    private const float HeadOn = -0.9f;

    /// <summary>The speed that a wall takes from whoever walks into it, in a second.</summary>
    private const float WallBraking = 60;

    /// <summary>
    /// A wall stops him in each frame anew. So many seconds of setting out carry him along it then, however long the frame is: he
    /// creeps towards an edge as fast on every display.
    /// </summary>
    private const float Lean = 1 / 60f;

    /// <summary>So far beyond the edge of a thing there must be room for whoever slips past it.</summary>
    private const float RoomBehind = 0.3f;

    public float GroundAcceleration = 4;
    public float GroundDeceleration = 15;

    /// <summary>The response curves of a stick, sideways and forward; also used for looking.</summary>
    public Curve SideResponse = new();
    public Curve ForwardResponse = new();

    /// <summary>Seconds without control after he was thrown back.</summary>
    private const float StaggerTime = 0.6f;

    private Vector3 movement;
    private float airSpeed;

    /// <summary>A wall has stopped him in the last move.</summary>
    private bool leansOnWall;

    /// <summary>Seconds until he walks again.</summary>
    private float staggers;

    /// <summary>On the ground or in the air, whichever he is.</summary>
    private float acceleration = 4, deceleration = 15;

    /// <summary>Seconds of walking, 1 at most.</summary>
    private float seconds;

    /// <summary>Seconds for which he has been asked to walk along each axis, and not to.</summary>
    private float forwardTime, sideTime, forwardStopTime, sideStopTime;

    /// <summary>He has just slowed down to turn back, which happens once.</summary>
    private bool hasTurnedBack;

    /// <summary>The speed reached by walking in the last move, without pushes or what carried him.</summary>
    private float coveredSpeed;

    /// <summary>Grows on a long run. 1 everywhere else.</summary>
    public float Pace = 1;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static Walk? Instance => Controls.Instance?.walk;

    /// <summary>The greatest, in every direction.</summary>
    public float Speed { get; private set; }

    /// <summary>He walks at half speed and can't jump.</summary>
    public bool IsWeakened { get; private set; }

    /// <summary>The velocity, with what pushes him.</summary>
    public Vector3 Movement => movement;

    /// <summary>This frame's walking, for the camera, the steps and the taser.</summary>
    public Vector3 OwnMovement { get; private set; }

    public bool IsAskedForward => forwardTime >= 0.01f;

    /// <summary>No key, stick or finger asks him to walk.</summary>
    public bool IsLeftAlone => forwardStopTime > 0 && sideStopTime > 0;

    private Clock Time => player.World.Time;

    public void SetWeakened(bool state)
    {
        IsWeakened = state;
        TakeNormalSpeed();
        player.jumpKey.Allow(!state);
    }

    public void TakeNormalSpeed() => ScaleSpeeds(1, 1);

    public void TakeCrouchSpeed() => ScaleSpeeds(CrouchSpeedFactor, 1);

    public void ScaleSpeeds(float onGround, float inAir)
    {
        var speed = IsWeakened ? UsualSpeed / 2 : UsualSpeed;
        (Speed, airSpeed) = (speed * onGround, speed * inAir);
    }

    /// <summary>Stops at once, pushes included.</summary>
    public void Stop()
    {
        movement = OwnMovement = Vector3.Zero;
        staggers = 0;
    }

    /// <summary>The finger that walks was lifted.</summary>
    public void LetGo()
    {
        OwnMovement = Vector3.Zero;
        ForgetInput();
    }

    public void Push(Vector3 velocity) => movement += velocity;

    /// <summary>He is thrown that way, and needs a moment until he walks again.</summary>
    /// <param name="way">One metre long.</param>
    /// <param name="faster">Metres a second, for what comes after him.</param>
    public void ThrowBack(Vector3 way, float faster = 0)
    {
        const float Force = 1.2f;
        movement = way * (Speed * Force + faster);
        staggers = StaggerTime;
        ForgetInput();
    }

    public void Land()
    {
        movement.Y = 0;
        RespondAsOnGround();
    }

    public void LeaveGround()
    {
        RespondAsInAir();
        if (!player.posture.IsCrouched)
            Speed = airSpeed;
    }

    /// <summary>Hovering makes him slow to answer, and not faster than this.</summary>
    public void Hover(float acceleration, float deceleration, float fastest)
    {
        (this.acceleration, this.deceleration) = (acceleration, deceleration);
        if (movement.Length() > fastest)
            movement = Controls.Unit(movement) * fastest;
    }

    public void Move()
    {
        if (staggers > 0)
        {
            staggers -= player.OwnDelta;
            OwnMovement = Vector3.Zero;
            // In the air, too, so that he never flies into a gap behind him.
            movement = Smoothing.MoveTowards(movement, Vector3.Zero, GroundDeceleration * player.OwnDelta);
            return;
        }
        var input = Input();
        var wish = player.Object.DirectionToWorld(new Vector3(input.X, 0, input.Y));
        NoteTurningBack(player.character.Velocity with { Y = 0 }, wish);

        var top = Speed * player.GetSpeedUpgradeMultiplier();
        var deadZone = DeviceInUse.IsTouch ? 0.05f : 0.2f;
        var own = player.Object.DirectionToLocal(movement);
        var request = new Vector3(
            RequestSpeed(input.X, deadZone, SideResponse, top, own.X, ref sideTime, ref sideStopTime),
            0,
            RequestSpeed(input.Y, deadZone, ForwardResponse, top, own.Z, ref forwardTime, ref forwardStopTime));

        movement += player.Object.DirectionToWorld(request) * Math.Clamp((leansOnWall ? Lean : player.OwnDelta) * acceleration, 0, 1);
        leansOnWall = false;
        if (movement.LengthSquared() > top * top)
            movement *= top / movement.Length();
        SlowDown(input.X, input.Y);
        OwnMovement = movement;
    }

    /// <summary>Side and forward input from -1 to 1: from the keys or stick, or from the finger on the screen.</summary>
    public Vector2 Input()
    {
        if (!DeviceInUse.IsTouch)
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
        sideTime = forwardTime = 0;
        forwardStopTime = sideStopTime = 2;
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
        var vertical = movement.Y;
        var releasedSide = MathF.Abs(h) <= 0.3f;
        var releasedForward = MathF.Abs(v) <= 0.2f;
        if (releasedSide || releasedForward)
        {
            var own = player.Object.DirectionToLocal(movement with { Y = 0 });
            var step = player.OwnDelta * (releasedSide && releasedForward ? Braking(own.Length(), player.Feet) : deceleration);
            if (releasedForward)
                own.Z = Settle(Smoothing.MoveTowards(own.Z, 0, step), 1e-5f);
            if (releasedSide)
                own.X = Settle(Smoothing.MoveTowards(own.X, 0, step), 1e-5f);
            movement = player.Object.DirectionToWorld(own with { Y = 0 });
        }
        // Only pushes add a vertical part, and it fades by itself.
        movement.Y = player.ground.IsBlockedAbove()
            ? 0
            : Settle(Smoothing.MoveTowards(vertical, 0, 5 * player.OwnDelta), 0.25f);
    }

    /// <summary>The speed that he loses in a second without any key, at that speed and with his feet there.</summary>
    public float Braking(float speed, Vector3 feet) =>
        player.jetpack.IsFlying && !player.landing.IsDone && !player.hover.IsOn && speed > SlowestGlide
            && !player.World.Physics.RayCast(feet, -Vector3.UnitY, LandingHeight, out _, player.m_groundCheckLayerMask, hitTriggers: false)
                ? GlideDeceleration
                : deceleration;

    private static float Settle(float value, float smallest) => MathF.Abs(value) < smallest ? 0 : value;

    public void CountTime()
    {
        if (player.movingCharacter)
            seconds = MathF.Min(1, seconds + player.OwnDelta);
        else
            ForgetInput();
    }

    public void ForgetInput() => seconds = sideTime = forwardTime = 0;

    public void ForgetTimes()
    {
        ForgetInput();
        forwardStopTime = sideStopTime = 0;
    }

    public bool IsStopping() =>
        sideStopTime == 0 && forwardStopTime > 0.05f
        || sideStopTime > 0.05f && (forwardStopTime > 0.05f || forwardStopTime == 0);

    /// <summary>The speed reached by walking: zero when walking against a wall.</summary>
    public float ReachedSpeed() => MathF.Min((OwnMovement with { Y = 0 }).Length(), coveredSpeed);

    public void RespondAsOnGround() => (acceleration, deceleration) = (GroundAcceleration, GroundDeceleration);

    public void RespondAsInAir() => (acceleration, deceleration) = (AirAcceleration, AirDeceleration);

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

    /// <summary>Without getting slower.</summary>
    private void SlideAlong(Vector3 normal)
    {
        var along = movement - normal * MathF.Min(0, Vector3.Dot(movement, normal));
        movement = Controls.Unit(along with { Y = 0 }) * (movement with { Y = 0 }).Length() + new Vector3(0, movement.Y, 0);
    }

    public void ForgetCoveredWay() => coveredSpeed = 0;

    public void NoteCoveredWay(Vector3 covered, Vector3 walked)
    {
        if (Time.Delta > 0 && Vector3.Dot(covered, walked with { Y = 0 }) > 0)
            coveredSpeed = (covered with { Y = 0 }).Length() / Time.Delta;
    }

    public void TouchWall(CapsuleContact contact)
    {
        var (normal, direction) = (contact.Normal, contact.MoveDirection);
        if (MathF.Abs(normal.X) < 0.1f && MathF.Abs(normal.Z) < 0.1f || contact.Object == player.ground.Object)
            return;
        if (Vector3.Dot(normal, direction) > HeadOn)
        {
            if (contact.Object.Get<Handrail>()?.Guides(normal) == true)
                SlideAlong(normal);
            return;
        }
        var walking = movement with { Y = 0 };
        // A belt presses him to the wall, and he walks along it or away from it.
        if (OwnMovement != Vector3.Zero && (Vector3.Dot(walking, direction) < 0
            || player.carriedWay != Vector3.Zero && Vector3.Dot(walking, normal) > HeadOn * walking.Length()))
            return;
        if (SlipsPast(contact))
            return;
        // While walking or being carried, the player only loses the speed that goes into the wall. Otherwise the several walls
        // of a corner would throw him back. While standing, he may be pushed back by what presses on him.
        var loss = WallBraking * Time.Delta;
        if (OwnMovement != Vector3.Zero || Vector3.Dot(player.carriedWay, direction) > 0)
            loss = Math.Clamp(Vector3.Dot(walking, direction), 0, loss);
        walking -= direction * loss;
        leansOnWall = walking.LengthSquared() < 1;
        movement = leansOnWall ? Vector3.Zero : walking;
        seconds = 0;
    }

    /// <summary>He meets a post or the edge of a door with his side: nothing is before his middle.</summary>
    private bool SlipsPast(CapsuleContact contact)
    {
        // With his feet he has met a ledge, onto which he may be jumping.
        if (MathF.Abs(contact.Normal.Y) > 0.05f)
            return false;
        const float Thin = 0.01f;
        var (body, middle) = (player.character, player.Object.Position);
        var half = new Vector3(0, body.Height / 2 - 2 * Thin, 0);
        // What he touches counts in any case, also where no look meets it.
        return !player.World.Physics.CapsuleCast(middle - half, middle + half, Thin, contact.MoveDirection, body.Radius + RoomBehind, out _,
            player.m_groundCheckLayerMask | 1 << contact.Object.Layer, hitTriggers: false);
    }
}
