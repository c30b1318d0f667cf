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

    /// <summary>Seconds by which an edge over a rising rider is seen coming, and the speed at which he is drawn away from under it.</summary>
    private const float Foresight = 0.6f, DrawSpeed = 2;

    /// <summary>The metres over his head that are the last moment for somebody who walks.</summary>
    private const float LastMoment = 0.12f;

    /// <summary>How far he is drawn at most, and in what steps a free place is looked for.</summary>
    private const float FarthestDraw = 0.9f, DrawStep = 0.05f;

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
        if (way.Y > 0 && platform == player.ride.Platform)
            ComeInFromTheEdge(platform, way.Y);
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
            player.CrushBy(platform.Object, cameraFalls: true, against: ahead.Point);
    }

    /// <summary>
    /// Whoever stands at the edge of a rising platform reaches out over it. Before his head meets the rim of a shaft, he is
    /// drawn towards the middle, as far as there is room.
    /// </summary>
    private void ComeInFromTheEdge(MovingPlatformController platform, float rise)
    {
        if (platform.platformCollider is not { } surface)
            return;
        var body = player.character;
        var inwards = (surface.Bounds.Centre - player.Object.Position) with { Y = 0 };
        // Whoever walks may be getting off: he is left alone until the last moment, and then saved at once.
        var isWalking = !player.walk.IsLeftAlone;
        var seen = isWalking ? LastMoment + rise : MathF.Max(platform.Speed.Length() * Foresight, rise);
        if (inwards.Length() < 0.1f || IsFree(default))
            return;
        inwards = Vector3.Normalize(inwards);
        for (var shift = DrawStep; shift <= FarthestDraw; shift += DrawStep)
        {
            if (!IsFree(inwards * shift))
                continue;
            // With both feet on it, or he would slide off its edge meanwhile.
            var middle = player.Object.Position;
            var beyond = Vector3.Distance(surface.ClosestPoint(middle) with { Y = middle.Y }, middle);
            var place = middle + inwards * (isWalking ? shift : MathF.Min(shift, MathF.Max(DrawSpeed * player.OwnDelta, beyond * 1.5f)));
            player.Object.Position = place with { Y = MathF.Max(place.Y, surface.Bounds.Max.Y + body.Height / 2) };
            return;
        }

        bool IsFree(Vector3 aside)
        {
            // Only his upper half: the other one touches the platform.
            var from = player.Object.Position + aside;
            var head = from + new Vector3(0, body.Height / 2 - body.Radius, 0);
            return !World.Physics.CapsuleCast(from, head, body.Radius, Vector3.UnitY, seen, out var above, player.m_groundCheckLayerMask, hitTriggers: false)
                || above.Object.GetInParents<MovingPlatformController>() == platform || above.Object.Get<RigidBody>() is { IsKinematic: false };
        }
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
