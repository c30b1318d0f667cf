namespace Velorn.Game.Devices;

/// <summary>Connects a loose thing to the platform that it lies on, directly or on top of other things.</summary>
public sealed class MovingPlatformProxy : Component
{
    private const string RidingVolume = "ObjectsMoveTrigger";

    public MovingPlatformController? movingPlatform;

    /// <summary>Detects platforms itself.</summary>
    public bool dynamicProxy;

    /// <summary>It touches the platform directly.</summary>
    public bool directContact;

    public void SetNewMovingPlatform(MovingPlatformController? _newPlatform, bool _directContact)
    {
        if (movingPlatform != _newPlatform)
        {
            movingPlatform?.OnPlatformProxyExited(this);
            KeepPace(_newPlatform);
        }
        movingPlatform = _newPlatform;
        directContact = _newPlatform != null && _directContact;
        _newPlatform?.OnPlatformProxyEntered(this);
    }

    /// <summary>The platform moves it, so only its relative speed is kept. Things that were put down are at rest.</summary>
    private void KeepPace(MovingPlatformController? next)
    {
        if (Get<RigidBody>() is not { IsKinematic: false } body)
            return;
        var speed = body.Velocity + (movingPlatform.Exists() ? movingPlatform.Speed : Vector3.Zero) with { Y = 0 };
        if (next != null && speed - next.Speed with { Y = 0 } is var own && own.LengthSquared() < speed.LengthSquared())
            speed = own;
        if (speed != body.Velocity)
            body.Velocity = speed;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (dynamicProxy && Get<BlocScript>() is not { activated: true } && PlatformOf(other) is { } platform)
            SetNewMovingPlatform(platform, true);
    }

    /// <summary>Also detects things that were dropped inside the volume.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (movingPlatform == null)
            OnTriggerEnter(other);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (dynamicProxy && directContact && PlatformOf(other) == movingPlatform)
            SetNewMovingPlatform(null, false);
    }

    protected override void OnContactEnter(Contact contact)
    {
        if (dynamicProxy && !directContact && contact.Object.Get<MovingPlatformProxy>()?.movingPlatform is { } platform)
            SetNewMovingPlatform(platform, false);
    }

    protected override void OnContactExit(Contact contact)
    {
        if (dynamicProxy && !directContact && contact.Object.Get<MovingPlatformProxy>() is { } below
            && (movingPlatform == null || below.movingPlatform == movingPlatform))
            SetNewMovingPlatform(null, false);
    }

    private static MovingPlatformController? PlatformOf(Collider volume) =>
        volume.Object.Name.Contains(RidingVolume) ? volume.Object.Parent?.Get<MovingPlatformController>() : null;
}
