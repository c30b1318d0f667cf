namespace Velorn.Game.Gadgets;

/// <summary>A window's shard: hidden behind the pane, then fixed in the frame, or loose for a while.</summary>
public sealed partial class BreakableWindowPart : Component
{
    /// <summary>The force when a cube touches it.</summary>
    private const float Nudge = 0.5f;

    public MovingPlatformProxy? movingPlatformProxy;
    public BreakableWindowController? m_associatedWindow;
    public RigidBody? m_rigidBody;
    public MeshRenderer? m_meshRenderer;
    public AudioSource? m_audioSource;
    public Collider? m_meshCollider;
    public AudioClip[] m_collisionSounds = [];

    /// <summary>Fixed in the frame; only cubes break it loose.</summary>
    public bool isSupport;

    /// <summary>Seconds until a loose shard disappears.</summary>
    public float lifeTime = 30;
    public float lastColTimeStamp;

    /// <summary>Shards that break loose with this one.</summary>
    public BreakableWindowPart[] alsoBreaks = [];

    protected override void OnEnable() => Init();

    protected override void OnContactEnter(Contact contact)
    {
        if (m_associatedWindow is not { broken: true })
            return;
        if (contact.Object.Tag == "Bloc")
            Impact(contact.Point, contact.Normal * Nudge, true);
        Rubble.Bounce(m_audioSource, m_collisionSounds, ref lastColTimeStamp, Time.Now);
    }

    public void Init()
    {
        m_rigidBody ??= Get<RigidBody>();
        m_meshCollider ??= Get<Collider>();
        m_meshRenderer ??= Get<MeshRenderer>();
        m_audioSource ??= Get<AudioSource>();
        movingPlatformProxy ??= Get<MovingPlatformProxy>();
    }

    public void Impact(Vector3 _point, Vector3 _force, bool breakIfSupport)
    {
        if (isSupport && !breakIfSupport || m_rigidBody is not { } body)
            return;
        EnableNow();
        var isTransparent = Object.Layer == Layers.IgnoreRaycast;
        SetNonKinematic();
        if (isTransparent)
            IgnoreTaser(true);
        body.AddImpulseAt(_force, _point);
        ResetDestroyTimeout();
        foreach (var other in alsoBreaks)
        {
            if (other != this && other.Exists() && other.IsKinematic())
                other.Impact(_point, _force, breakIfSupport);
        }
    }

    public void ResetDestroyTimeout()
    {
        CancelCalls(nameof(SetKinematic));
        CancelCalls(nameof(DestroyNow));
        CallLater(nameof(DestroyNow), lifeTime);
    }

    public void EnableNow() => Show(true);

    public void DisableNow()
    {
        Show(false);
        if (movingPlatformProxy != null)
            movingPlatformProxy.dynamicProxy = false;
    }

    public void SetKinematic() => SetLoose(false);

    public void SetNonKinematic() => SetLoose(true);

    public bool IsKinematic() => m_rigidBody is { IsKinematic: true };

    public void IgnoreTaser(bool _newIgnoreState) => Object.Layer = _newIgnoreState ? Layers.IgnoreRaycast : GameLayers.Glass;

    public void DestroyNow() => Rubble.Vanish(Object, m_rigidBody, () => Object.Destroy());

    internal void PutBack(SceneObject? holder)
    {
        CancelAllCalls();
        Object.RemoveTween<ScaleTween>();
        Object.SetParent(holder);
        Object.SetActive(true);
    }

    private void SetLoose(bool isLoose)
    {
        if (m_rigidBody != null)
            Rubble.SetLoose(Object, m_rigidBody, movingPlatformProxy, isLoose);
    }

    private void Show(bool isShown)
    {
        if (m_meshRenderer != null)
            m_meshRenderer.Enabled = isShown;
        if (m_meshCollider != null)
            m_meshCollider.Enabled = isShown;
    }
}
