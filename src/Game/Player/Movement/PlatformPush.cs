namespace Velorn.Game.Player;

/// <summary>Platforms that push the player: one from the side, and one from above.</summary>
internal sealed class PlatformPush(Controls player)
{
    /// <summary>The delay isn't running.</summary>
    private const float NotRunning = -1;

    /// <summary>Seconds until a push ends after the platform's last contact.</summary>
    private const float Delay = 0.1f;

    /// <summary>How far a platform may press into the player before it crushes him, in metres.</summary>
    private const float DeepestSqueeze = 0.12f;

    /// <summary>Seconds until the push from the side ends, and until one in the wrong direction ends.</summary>
    private float sideEnds = NotRunning, wrongEnds = NotRunning;

    /// <summary>The platform moved towards the player, not away from him.</summary>
    private bool isInWay;

    private MovingPlatformController? above;
    private Vector3 aboveNormal;

    public MovingPlatformController? Pusher { get; private set; }

    /// <summary>The movement from the platform above, in this frame.</summary>
    public Vector3 Down { get; private set; }

    private World World => player.World;

    public void Enter(MovingPlatformController? pusher)
    {
        if (pusher == null || pusher == above)
            return;
        Pusher = pusher;
        sideEnds = wrongEnds = NotRunning;
        isInWay = true;
    }

    public void Leave(MovingPlatformController? pusher)
    {
        if (pusher != null && pusher == Pusher)
            sideEnds = Delay;
    }

    /// <summary>The player has stepped on the platform that pushed him.</summary>
    public void StopFrom(MovingPlatformController platform)
    {
        if (platform == Pusher)
            StopSide();
    }

    /// <summary>Called by the platform that pushes the player sideways, after each of its moves.</summary>
    public void PushAside()
    {
        if (!Pusher.Exists() || Pusher == player.ride.Platform || Pusher.currentVelocity == Vector3.Zero)
            return;
        if (Pusher.platformCollider is not { } surface)
        {
            StopSide();
            return;
        }
        var way = Pusher.currentVelocity;
        var beside = player.Object.Position with { Y = surface.Object.Position.Y };
        var towardsPlatform = Controls.Unit(surface.ClosestPoint(beside) - beside);
        if (Vector3.Dot(towardsPlatform, Controls.Unit(way)) < -0.05f)
        {
            wrongEnds = NotRunning;
            isInWay = true;
            MakeWay(Pusher, way);
        }
        else if (wrongEnds > 0)
        {
            EndWrong();
        }
        else
        {
            wrongEnds = Delay;
            if (isInWay)
                MakeWay(Pusher, way);
        }
    }

    /// <summary>
    /// Moved by a platform, as far as there is room. Between it and something that does not give way he is crushed, and
    /// never pressed through.
    /// </summary>
    public void MakeWay(MovingPlatformController platform, Vector3 way)
    {
        var reach = way.Length();
        if (reach < 1e-6f)
            return;
        // A thin core feels what is ahead even when the body already touches it, or is pressed into it.
        var body = player.character;
        var core = body.Radius * 0.6f;
        var flesh = body.Radius - core;
        var half = new Vector3(0, body.Height / 2 - body.Radius, 0);
        var middle = player.Object.Position;
        if (!World.Physics.CapsuleCast(middle - half, middle + half, core, way, reach + flesh, out var ahead, player.m_groundCheckLayerMask, hitTriggers: false)
            || ahead.Object.Get<RigidBody>() is { IsKinematic: false })
        {
            player.Object.Position += way;
            return;
        }
        var room = ahead.Distance - flesh;
        player.Object.Position += way * (Math.Clamp(room, 0, reach) / reach);
        if (player.CanKillPlayer && DepthIn(platform) + reach - room > DeepestSqueeze)
            player.CrushBy(platform.Object, cameraFalls: true);
    }

    /// <summary>How far a platform reaches into the player.</summary>
    private float DepthIn(MovingPlatformController platform)
    {
        if (platform.platformCollider is not { } surface)
            return 0;
        var (body, place) = (player.character, player.Object.Position);
        var half = body.Height / 2 - body.Radius;
        var level = Math.Clamp(surface.Bounds.Centre.Y, place.Y - half, place.Y + half);
        var nearest = place with { Y = level };
        return MathF.Max(0, body.Radius - Vector3.Distance(surface.ClosestPoint(nearest), nearest));
    }

    /// <summary>A platform is close over the player's head.</summary>
    public void SetAbove(MovingPlatformController platform, Vector3 normal) => (above, aboveNormal) = (platform, normal);

    /// <summary>Works out how the platform above moves the player down. True when he cannot rise into it.</summary>
    public bool PushDown()
    {
        Down = Vector3.Zero;
        if (!above.Exists())
            return false;
        Down = new Vector3(0, above.currentVelocity.Y, 0);
        if (Down == Vector3.Zero || aboveNormal == Vector3.Zero)
            return false;
        if (above.platformCollider != null && Vector3.Dot(aboveNormal, Controls.Unit(Down)) > -0.05f)
            return true;
        Down = Vector3.Zero;
        return false;
    }

    public void Stop()
    {
        StopSide();
        StopAbove();
    }

    public void StopAbove()
    {
        above = null;
        Down = aboveNormal = Vector3.Zero;
    }

    public void Count(float seconds)
    {
        if (Pusher == null)
            return;
        if (RunsOut(ref sideEnds, seconds))
            StopSide();
        if (RunsOut(ref wrongEnds, seconds))
            EndWrong();
    }

    private static bool RunsOut(ref float delay, float seconds)
    {
        if (delay <= 0)
            return false;
        delay -= seconds;
        return delay <= 0;
    }

    private void StopSide()
    {
        Pusher = null;
        sideEnds = NotRunning;
        EndWrong();
    }

    private void EndWrong()
    {
        isInWay = false;
        wrongEnds = NotRunning;
    }
}
