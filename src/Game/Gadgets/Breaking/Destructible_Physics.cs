namespace Velorn.Game.Gadgets;

/// <summary>A thing that is destroyed by shots. Cardboard boxes can also be kicked; both are counted for achievements.</summary>
public sealed class Destructible_Physics : Component, ISavedObject, IShotTarget
{
    private const float BurstSeconds = 0.2f;
    private const float KickSpeed = 3.2f;

    [NotCopied] private Routine? explosionRoutine;

    /// <summary>From its <see cref="UniqueId"/>.</summary>
    public string uniqueID = "";
    public bool isCardboardBox;

    /// <summary>The least time between two counted kicks, in seconds.</summary>
    public float kickInterval = 2;
    public float lastKickTimeStamp = -1;
    public EventList onKick = new();

    /// <summary>Deactivated instead of its own object.</summary>
    public SceneObject? holder;

    /// <summary>Appears where it was destroyed, and stays.</summary>
    public SceneObject? explosionEffectGO;
    public Collider? m_collider;

    /// <summary>Active during the explosion.</summary>
    public ParticleSystem? particles;
    public bool isExploded;

    /// <summary>For landing and being kicked.</summary>
    public AudioSource? hitSource;
    public AudioClip[] hitSounds = [];
    private float lastTouch;

    protected override void OnStart()
    {
        if (Get<UniqueId>() is { } named)
            uniqueID = named.uniqueId;
    }

    protected override void OnContactEnter(Contact contact)
    {
        Rubble.Bounce(hitSource, hitSounds, ref lastTouch, Time.Now);
        if (isCardboardBox && contact.Other.Object.Tag == "Player")
            Kick(contact);
    }

    protected override void OnDisable()
    {
        explosionRoutine = null;
        particles?.Stop();
        particles?.Clear();
    }

    public void OnShot(Vector3 point, Vector3 direction) => HitByLaser();

    public void HitByLaser()
    {
        if (isExploded)
            return;
        CardboardBoxes.OnShot(uniqueID);
        Explode();
    }

    public void Explode()
    {
        isExploded = true;
        StopRoutine(explosionRoutine);
        explosionRoutine = StartRoutine(Burst());
    }

    public void ExplodeInstant()
    {
        isExploded = true;
        DisableNow();
    }

    public void DisableNow()
    {
        SetSolid(false);
        (holder ?? Object).SetActive(false);
    }

    public void Unexplode()
    {
        isExploded = false;
        explosionEffectGO?.SetActive(false);
        particles?.Stop();
        particles?.Clear();
        SetSolid(true);
        (holder ?? Object).SetActive(true);
    }

    public void QuickSaveNow(string _id) => WasExploded(_id).Value = isExploded;

    public void QuickLoadNow(string _id)
    {
        StopRoutine(explosionRoutine);
        explosionRoutine = null;
        if (WasExploded(_id).Value)
            ExplodeInstant();
        else if (isExploded)
            Unexplode();
    }

    private static Saved<bool> WasExploded(string id) => Saved.Switch(id + "_Phyz_Exp");

    private void Kick(Contact contact)
    {
        var isNew = lastKickTimeStamp <= -1 || Time.Now - lastKickTimeStamp >= kickInterval;
        lastKickTimeStamp = Time.Now;
        if (isNew)
        {
            CardboardBoxes.OnKicked(uniqueID);
            onKick.Fire();
        }
        // It is light, so it flies ahead of the player.
        if (contact.Normal.Y < 0.7f && Get<RigidBody>() is { } body)
            body.AddVelocity((contact.Normal with { Y = 0.35f }) * KickSpeed);
    }

    private IEnumerator<Wait> Burst()
    {
        if (explosionEffectGO.Exists())
        {
            explosionEffectGO.Position = Object.Position;
            explosionEffectGO.SetActive(true);
        }
        SetSolid(false);
        particles?.Play();
        yield return Wait.RealSeconds(BurstSeconds);
        explosionRoutine = null;
        DisableNow();
    }

    /// <summary>Without its collider it would fall through the floor, so it is made kinematic.</summary>
    private void SetSolid(bool isSolid)
    {
        if (m_collider != null)
            m_collider.Enabled = isSolid;
        if (Get<RigidBody>() is { } body)
            body.IsKinematic = !isSolid;
    }
}
