namespace Velorn.Game.Devices;

/// <summary>The impact of a beam: sparks, a flare and a scorch mark. Moved by the laser.</summary>
public sealed partial class LaserPoint : Component
{
    public ParticleSystem? particles;
    public SceneObject? hitTexture;
    public SceneObject? flare;
    public AudioSource? m_audioSource;

    public void ShowSparks(bool v)
    {
        particles?.Object.SetActive(v);
        if (m_audioSource != null)
            m_audioSource.Enabled = v;
    }

    public void ShowFlare(bool v)
    {
        flare?.SetActive(v);
        hitTexture?.SetActive(v);
    }

    /// <summary>No sound for beams without sparks.</summary>
    public void SetupSound(bool hasParticles)
    {
        if (m_audioSource != null)
            m_audioSource.Mute = !hasParticles;
    }
}
