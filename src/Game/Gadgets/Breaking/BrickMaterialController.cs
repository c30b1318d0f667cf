namespace Velorn.Game.Gadgets;

/// <summary>
/// A brick of a destructible wall. It is fixed until it is hit, then lies around for some minutes. Laser beams
/// burn loose bricks.
/// </summary>
public sealed class BrickMaterialController : Component, IShotTarget
{
    private const float LieSeconds = 320;

    /// <summary>The force and radius of a shot.</summary>
    private const float ShotForce = 130, ShotRadius = 1.5f;

    private Vector3 size = Vector3.One;

    public DestructibleWall? associatedWall;
    public MovingPlatformProxy? platformProxy;
    public MeshCollider? m_meshCollider;
    public BoxCollider? boxCollider;
    public AudioSource? m_audioSource;
    public AudioClip[] m_bounceSounds = [];
    public MeshRenderer? m_renderer;

    /// <summary>It was hit and is loose.</summary>
    public bool broken;
    public RigidBody? rb;
    public float lastColTimeStamp;

    protected override void OnCreate() => Init();

    protected override void OnDisable() => CancelAllCalls();

    protected override void OnContactEnter(Contact contact)
    {
        if (associatedWall is { broken: true })
            Rubble.Bounce(m_audioSource, m_bounceSounds, ref lastColTimeStamp, Time.Now);
    }

    public void Init()
    {
        rb ??= Get<RigidBody>();
        platformProxy ??= Get<MovingPlatformProxy>();
        boxCollider ??= Get<BoxCollider>();
        m_renderer ??= Get<MeshRenderer>();
        size = Object.LocalScale;
    }

    public void OnShot(Vector3 point, Vector3 direction) => OnHit(ShotForce, point - direction * 0.2f, ShotRadius, true);

    /// <param name="directHit">It was the target, and gets half of the force.</param>
    public void OnHit(float explosionForce, Vector3 explodePos, float explosionRadius, bool directHit)
    {
        Loosen();
        rb?.AddExplosion(directHit ? explosionForce / 2 : explosionForce, explodePos, explosionRadius);
    }

    /// <summary>Thrown out together with other bricks.</summary>
    internal void ThrowOut(Vector3 velocity)
    {
        Loosen();
        rb?.AddVelocity(velocity);
    }

    private void Loosen()
    {
        if (!broken)
        {
            broken = true;
            CallRepeatedly(nameof(CheckHeight), 10, 5);
            Object.Parent?.Send(nameof(DestructibleWall.OnBrickBroken));
        }
        CallLater(nameof(EnableCollider), 0.2f);
        CancelCalls(nameof(DestroyMe));
        CallLater(nameof(DestroyMe), LieSeconds);
        if (rb != null)
            Rubble.SetLoose(Object, rb, platformProxy, true);
    }

    /// <summary>Called when a laser beam touches it.</summary>
    public void BurnAway()
    {
        if (broken)
            DestroyMe();
    }

    public void CheckHeight()
    {
        if (Object.Position.Y <= World.Scenes.Active().Bottom)
            DestroyMe();
    }

    public void DestroyMe()
    {
        CancelAllCalls();
        Object.Destroy();
    }

    /// <summary>It disappears soon and can be restored.</summary>
    internal void CrumbleAfter(float seconds) => CallLater(nameof(Crumble), seconds);

    private void Crumble() => Rubble.Vanish(Object, rb, FakeBreak);

    public void EnableCollider() => SetColliders(true);

    public void FakeBreak()
    {
        CancelAllCalls();
        Object.SetActive(false);
    }

    public void Restore()
    {
        m_audioSource?.Stop();
        CancelAllCalls();
        Object.RemoveTween<ScaleTween>();
        Object.LocalScale = size;
        Object.Layer = 0;
        Object.SetActive(true);
        broken = false;
        EnableCollider();
        if (rb != null)
            Rubble.SetLoose(Object, rb, platformProxy, false);
    }

    private void SetColliders(bool isSolid)
    {
        if (m_meshCollider != null)
            m_meshCollider.Enabled = isSolid;
        if (boxCollider != null)
            boxCollider.Enabled = isSolid;
    }
}
