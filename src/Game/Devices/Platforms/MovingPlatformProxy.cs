namespace Velorn.Game.Devices;

/// <summary>Ties a loose thing to the platform it lies on, or to that of the thing it lies on.</summary>
public sealed class MovingPlatformProxy : Component
{
    private const string RidingVolume = "ObjectsMoveTrigger";

    public MovingPlatformController? movingPlatform;

    /// <summary>Finds platforms by itself.</summary>
    public bool dynamicProxy;

    /// <summary>It lies on the platform itself.</summary>
    public bool directContact;

    public void SetNewMovingPlatform(MovingPlatformController? _newPlatform, bool _directContact)
    {
        if (movingPlatform != null && movingPlatform != _newPlatform)
            movingPlatform.OnPlatformProxyExited(this);
        movingPlatform = _newPlatform;
        directContact = _newPlatform != null && _directContact;
        _newPlatform?.OnPlatformProxyEntered(this);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (dynamicProxy && PlatformOf(other) is { } platform)
            SetNewMovingPlatform(platform, true);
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
