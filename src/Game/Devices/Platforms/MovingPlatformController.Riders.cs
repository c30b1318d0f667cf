namespace Velorn.Game.Devices;

/// <summary>Moves what stands on the platform.</summary>
public sealed partial class MovingPlatformController
{
    /// <summary>A lift with its own button, which is disabled until the player stands on it, so that it can't leave without him.</summary>
    public bool waitsForPlayer;

    /// <summary>Set by the player.</summary>
    public bool playerOnThisPlatform
    {
        get;
        set
        {
            field = value;
            if (waitsForPlayer && !activated)
                OpenButton();
        }
    }

    private readonly List<SceneObject> m_objectsToMove = [];

    /// <summary>The speed that a jump from it takes along, in metres a second.</summary>
    internal float JumpSpeed =>
        currentWaypoint?.Get<Waypoint>() is { } node ? movingSpeed * node.speedMultiplier * GetSpeedRunModeMultiplier() : 0;

    private Controls? Rider =>
        playerOnThisPlatform && Controls.Instance is { } player && player.ride.Platform == this ? player : null;

    /// <summary>The platform that moves somebody who stands on this: itself, or the one below it.</summary>
    internal static MovingPlatformController? Carrying(SceneObject ground) =>
        ground.Get<MovingPlatformController>() ?? ground.Get<MovingPlatformProxy>()?.movingPlatform;

    /// <summary>The upward speed of a jump from it, when it rises this fast.</summary>
    internal float LiftOfJump(float rise)
    {
        // At the end of its way it doesn't lift any more.
        if (GetRemainingDistance() < 0.2f)
            return 0;
        var lift = MathF.Max(rise, 0) * verticalBoostMultiplier;
        return 1.2f * (maxVerticalJumpPositiveBoost > -1 ? MathF.Min(lift, maxVerticalJumpPositiveBoost) : lift);
    }

    /// <summary>Its own button works from now on, for whoever stands on it.</summary>
    public void IsNowUsable()
    {
        waitsForPlayer = true;
        OpenButton();
    }

    private void OpenButton()
    {
        if (liftButtonController is { usableOnce: false })
            liftButtonController.SetCanBeUsed(!waitsForPlayer || playerOnThisPlatform);
    }

    public void OnPlatformProxyEntered(MovingPlatformProxy newProxy)
    {
        if (!m_objectsToMove.Contains(newProxy.Object))
            m_objectsToMove.Add(newProxy.Object);
    }

    public void OnPlatformProxyExited(MovingPlatformProxy proxyExited) => m_objectsToMove.Remove(proxyExited.Object);

    private void CarryObjects()
    {
        for (var i = m_objectsToMove.Count - 1; i >= 0; i--)
        {
            var carried = m_objectsToMove[i];
            if (!carried.Exists() || carried.Get<BlocScript>() is { } thing
                && (thing.activated || thing.inTransition || thing.IsInsertedInPowerCoreSlot()))
            {
                m_objectsToMove.RemoveAt(i);
                continue;
            }
            if (carried.Get<RigidBody>() is not { } body)
                continue;
            (body.IsKinematic, body.UsesGravity) = (false, true);
            carried.Position += currentVelocity;
        }
    }

    /// <summary>Vertically at once; horizontally with the player's next step, so that walls stop him.</summary>
    private void CarryPlayer()
    {
        var player = Controls.Instance;
        if (player == null)
            return;
        var isPushing = player.push.Pusher == this;
        if (Rider != null)
        {
            player.ride.Movement = currentVelocity;
            player.push.MakeWay(this, new Vector3(0, currentVelocity.Y, 0));
        }
        if (isPushing)
            player.push.PushAside();
    }

    private void ReleaseRider()
    {
        currentVelocity = Vector3.Zero;
        if (Rider is not { } player)
            return;
        player.ride.Movement = player.ride.Velocity = Vector3.Zero;
        if (!player.jump.IsUnderWay)
            player.ride.Momentum = Vector3.Zero;
    }
}
