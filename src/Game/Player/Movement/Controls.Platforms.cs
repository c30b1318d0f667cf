namespace Velorn.Game.Player;

/// <summary>Riding moving platforms, keeping their speed after leaving them, and being pushed by them.</summary>
public sealed partial class Controls
{
    /// <summary>The delay isn't running.</summary>
    private const float NotRunning = -1;

    /// <summary>Seconds until a push ends after the platform's last contact.</summary>
    private const float PushDelay = 0.1f;

    /// <summary>How far a platform may press into the player before it crushes him, in metres.</summary>
    private const float DeepestSqueeze = 0.12f;

    public MovingPlatformController? currentMovingPlatform;
    public bool playerOnMovingPlatform;

    /// <summary>Set by the platform that carries the player: its movement in the last step.</summary>
    public Vector3 CurrentPlatformVelocity;
    public Vector3 m_currentMovingPlatformMovement;

    /// <summary>The platform's speed that the player keeps in the air.</summary>
    public Vector3 m_movingPlatformMomentumMovement;

    internal bool previousOnMovingPlatform;
    internal bool movingPlatformGoingUp;
    internal bool movingPlatformGoingDown;

    internal MovingPlatformController? currentPlatformPushingPlayer;
    internal Vector3 additionalPlatformPushMovement;
    internal bool pushIsCorrectDirection;
    internal float stopPushingPlayerDelay = NotRunning;
    internal float wrongDirectionPushDelay = NotRunning;

    internal MovingPlatformController? currentPlatformPushingPlayerFromHead;
    internal Vector3 additionalPlatformPushMovementHead;
    internal Vector3 headBlockedAboveCollisionNormal;
    internal float stopPushingPlayerDelayHead = NotRunning;

    private void CheckPlatformDirection(MovingPlatformController? below, bool groundFound)
    {
        var platform = below ?? currentMovingPlatform;
        if (groundFound && platform.Exists())
        {
            if (!platform.playerOnThisPlatform || !platform.currentlyMoving)
                return;
            movingPlatformGoingDown = platform.currentVelocity.Y < 0;
            movingPlatformGoingUp = platform.currentVelocity.Y > 0;
        }
        else if (currentMovingPlatform.Exists() && !groundFound)
        {
            ungroundInProgress = true;
            groundingInProgress = false;
        }
    }

    /// <summary>Joins a platform, changes to another one, or leaves (null).</summary>
    public void SetAsMovingPlatform(MovingPlatformController? _newPlatform)
    {
        var old = currentMovingPlatform;
        if (_newPlatform == old)
            return;
        m_currentMovingPlatformMovement = Vector3.Zero;
        if (old != null)
            old.playerOnThisPlatform = false;
        currentMovingPlatform = _newPlatform;
        playerOnMovingPlatform = _newPlatform != null;

        if (_newPlatform != null)
        {
            _newPlatform.playerOnThisPlatform = true;
            m_isJumping = false;
            UseGroundResponse();
            if (old == null && _newPlatform == currentPlatformPushingPlayer)
                StopSidePush();
            return;
        }

        CurrentPlatformVelocity = Vector3.Zero;
        if (IsCustomGrounded() || currentGround.Exists())
            return;
        UseAirResponse();
        if (!old.Exists() || !old.currentlyMoving || m_movingPlatformMomentumMovement != Vector3.Zero)
            return;
        var kept = Unit(old.currentVelocity) * old.rawUnitsPerSecond * old.accelerationMultiplier * 0.8f;
        m_movingPlatformMomentumMovement = kept with { Y = 0 };
    }

    internal void ProcessMovingPlatformMomentum()
    {
        if (IsCustomGrounded())
            return;
        var step = 6 * OwnDelta;
        ref var kept = ref m_movingPlatformMomentumMovement;
        kept.Y = Smoothing.MoveTowards(kept.Y, 0, step);
        if (!m_isInJetpackSequence)
            return;
        kept.X = Smoothing.MoveTowards(kept.X, 0, step);
        kept.Z = Smoothing.MoveTowards(kept.Z, 0, step);
    }

    /// <summary>Called by the platform that pushes the player sideways, after each of its moves.</summary>
    public void PushPlayerIfValid()
    {
        var pusher = currentPlatformPushingPlayer;
        if (!pusher.Exists() || pusher == currentMovingPlatform)
            return;
        additionalPlatformPushMovement = pusher.currentVelocity;
        if (additionalPlatformPushMovement == Vector3.Zero)
            return;
        if (pusher.platformCollider is not { } surface)
        {
            StopSidePush();
            return;
        }

        var beside = Object.Position with { Y = surface.Object.Position.Y };
        var towardsPlatform = Unit(surface.ClosestPoint(beside) - beside);
        if (Vector3.Dot(towardsPlatform, Unit(additionalPlatformPushMovement)) < -0.05f)
        {
            wrongDirectionPushDelay = NotRunning;
            pushIsCorrectDirection = true;
            MakeWay(pusher, additionalPlatformPushMovement);
        }
        else if (wrongDirectionPushDelay > 0)
        {
            EndWrongPush();
        }
        else
        {
            wrongDirectionPushDelay = PushDelay;
            if (pushIsCorrectDirection)
                MakeWay(pusher, additionalPlatformPushMovement);
        }
    }

    /// <summary>
    /// Moves the player with a platform, as far as there is room. Between it and something fixed he is crushed, but
    /// never pushed through.
    /// </summary>
    internal void MakeWay(MovingPlatformController platform, Vector3 way)
    {
        var reach = way.Length();
        if (reach < 1e-6f)
            return;
        // A thin core also detects what the body already touches or is pressed into.
        var core = character.Radius * 0.6f;
        var flesh = character.Radius - core;
        var half = new Vector3(0, character.Height / 2 - character.Radius, 0);
        var middle = Object.Position;
        if (!World.Physics.CapsuleCast(middle - half, middle + half, core, way, reach + flesh, out var ahead, m_groundCheckLayerMask, hitTriggers: false)
            || ahead.Object.Get<RigidBody>() is { IsKinematic: false })
        {
            Object.Position += way;
            return;
        }
        var room = ahead.Distance - flesh;
        Object.Position += way * (Math.Clamp(room, 0, reach) / reach);
        if (CanKillPlayer && DepthIn(platform) + reach - room > DeepestSqueeze)
            CrushBy(platform.Object, cameraFalls: true);
    }

    /// <summary>How far a platform reaches into the player.</summary>
    private float DepthIn(MovingPlatformController platform)
    {
        if (platform.platformCollider is not { } surface)
            return 0;
        var half = character.Height / 2 - character.Radius;
        var level = Math.Clamp(surface.Bounds.Centre.Y, Object.Position.Y - half, Object.Position.Y + half);
        var nearest = Object.Position with { Y = level };
        return MathF.Max(0, character.Radius - Vector3.Distance(surface.ClosestPoint(nearest), nearest));
    }

    /// <summary>A platform above moves the player down and stops his jump.</summary>
    private void PushFromHead()
    {
        if (!currentPlatformPushingPlayerFromHead.Exists())
            return;
        var push = new Vector3(0, currentPlatformPushingPlayerFromHead.currentVelocity.Y, 0);
        if (push != Vector3.Zero && headBlockedAboveCollisionNormal != Vector3.Zero)
        {
            var comesDown = currentPlatformPushingPlayerFromHead.platformCollider != null
                && Vector3.Dot(headBlockedAboveCollisionNormal, Unit(push)) > -0.05f;
            if (comesDown)
                finalMovement.Y = MathF.Min(finalMovement.Y, 0);
            else
                push = Vector3.Zero;
        }
        additionalPlatformPushMovementHead = push;
    }

    public void StopPushingPlayerFromHeadNow()
    {
        currentPlatformPushingPlayerFromHead = null;
        additionalPlatformPushMovementHead = headBlockedAboveCollisionNormal = Vector3.Zero;
        stopPushingPlayerDelayHead = NotRunning;
    }

    private void EnterPush(MovingPlatformController? pusher)
    {
        if (pusher == null || pusher == currentPlatformPushingPlayerFromHead)
            return;
        currentPlatformPushingPlayer = pusher;
        additionalPlatformPushMovement = Vector3.Zero;
        stopPushingPlayerDelay = wrongDirectionPushDelay = NotRunning;
        pushIsCorrectDirection = true;
    }

    private void LeavePush(MovingPlatformController? pusher)
    {
        if (pusher != null && pusher == currentPlatformPushingPlayer)
            stopPushingPlayerDelay = PushDelay;
    }

    private void CountPushDelays()
    {
        if (currentPlatformPushingPlayer != null)
        {
            if (RunsOut(ref stopPushingPlayerDelay))
                StopSidePush();
            if (RunsOut(ref wrongDirectionPushDelay))
                EndWrongPush();
        }
        if (RunsOut(ref stopPushingPlayerDelayHead))
            StopPushingPlayerFromHeadNow();
    }

    private bool RunsOut(ref float delay)
    {
        if (delay <= 0)
            return false;
        delay -= Time.Delta;
        return delay <= 0;
    }

    private void StopSidePush()
    {
        currentPlatformPushingPlayer = null;
        stopPushingPlayerDelay = NotRunning;
        EndWrongPush();
    }

    private void EndWrongPush()
    {
        additionalPlatformPushMovement = Vector3.Zero;
        pushIsCorrectDirection = false;
        wrongDirectionPushDelay = NotRunning;
    }

    public bool IsGoingUpFastOnMovingPlatform() => currentMovingPlatform.Exists() && CurrentPlatformVelocity.Y > 0;

    public bool IsMovignUpFastOnPlatform() => IsGoingUpFastOnMovingPlatform();

    public bool IsGoingDownFastOnMovingPlatform() =>
        currentMovingPlatform.Exists() && CurrentPlatformVelocity.Y < 0.15f;

    public float GetMovingPlatformVerticalDifferential() =>
        currentMovingPlatform is { currentlyMoving: true } && CurrentPlatformVelocity.Y > 0 && !m_isJumping
        && !m_justJumped && m_gravityMovement.Y != 0
            ? MathF.Abs(m_gravityMovement.Y) - 0.001f
            : 0;

    public Vector3 GetCurrentPlatformTheoreticalVelocity()
    {
        if (currentMovingPlatform is not { currentlyMoving: true } platform)
            return Vector3.Zero;
        var speed = platform.movingSpeed * (platform.currentWaypoint?.Get<Waypoint>()?.speedMultiplier ?? 1);
        var theoretical = Unit(CurrentPlatformVelocity) * speed;
        return theoretical with { Y = MathF.Max(theoretical.Y, 0) };
    }

    /// <summary>The vector's direction, or zero for a zero vector.</summary>
    private static Vector3 Unit(Vector3 vector)
    {
        var length = vector.Length();
        return length < 1e-5f ? Vector3.Zero : vector / length;
    }
}
