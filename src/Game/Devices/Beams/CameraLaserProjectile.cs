namespace Velorn.Game.Devices;

/// <summary>A security camera's shot. It bursts at the first thing it hits, or by itself after a while.</summary>
public sealed class CameraLaserProjectile : Component
{
    private const float FlightTime = 10, BurstTime = 2;

    /// <summary>The camera that fired it. The shot flies through it.</summary>
    public LaserCameraController? m_associatedCamera;

    public int m_shootDamage;
    public bool exploded;

    /// <summary>Hidden when it bursts.</summary>
    public SceneObject? m_mesh;

    public RigidBody? rb;
    public BoxCollider? boxCollider;

    public AudioSource? m_audioSource;
    public AudioClip? m_loopSound;
    public AudioClip? m_missSound;
    public AudioClip? m_hitSound;

    /// <summary>Fires it along its parent's z axis, from where the parent is.</summary>
    public void Init(float speed, int shootDamage, LaserCameraController parentCam)
    {
        (m_associatedCamera, m_shootDamage, exploded) = (parentCam, shootDamage, false);
        (Object.LocalPosition, Object.LocalAngles) = (default, default);
        Object.SetParent(null);
        m_audioSource?.Play(m_loopSound);
        rb?.AddVelocity(Object.Forward * speed);
        CallLater(nameof(AutoDestroy), FlightTime);
    }

    public void AutoDestroy() => Explode();

    public void Explode() => Burst(m_missSound);

    protected override void OnContactEnter(Contact contact)
    {
        if (exploded || m_associatedCamera is { } camera && camera.Exists() && contact.Object.IsWithin(camera.Object))
            return;
        var hitsPlayer = contact.Object.Tag == "Player";
        Burst(hitsPlayer ? m_hitSound : m_missSound);
        if (hitsPlayer)
            PlayerHealth.Instance?.Damage(m_shootDamage, new Harm(HarmKind.Shot, m_associatedCamera.Exists() ? m_associatedCamera.Object.Position : Object.Position));
    }

    private void Burst(AudioClip? sound)
    {
        if (exploded)
            return;
        exploded = true;
        CancelCalls(nameof(AutoDestroy));
        rb?.IsKinematic = true;
        boxCollider?.Enabled = false;
        m_mesh?.SetActive(false);
        m_audioSource?.Stop();
        m_audioSource?.PlayOnce(sound);
        CallLater(nameof(Remove), BurstTime);
    }

    private void Remove() => Object.Destroy();
}
