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

    private Controls? Rider =>
        playerOnThisPlatform && Controls.Instance is { } player && player.currentMovingPlatform == this ? player : null;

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
            player.m_currentMovingPlatformMovement = currentVelocity;
            player.push.MakeWay(this, new Vector3(0, currentVelocity.Y, 0));
        }
        if (isPushing)
            player.PushPlayerIfValid();
    }

    private void ReleaseRider()
    {
        currentVelocity = Vector3.Zero;
        if (Rider is not { } player)
            return;
        player.m_currentMovingPlatformMovement = player.CurrentPlatformVelocity = Vector3.Zero;
        if (!player.jump.IsUnderWay)
            player.m_movingPlatformMomentumMovement = Vector3.Zero;
    }
}
