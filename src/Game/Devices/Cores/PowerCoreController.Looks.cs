/*
 * Switches the slot's mesh and attached light between the filled and the empty look when something
 * is inserted or removed, and restarts the particles on a full insertion.
 */
namespace Velorn.Game.Devices;

/// <summary>A slot's look.</summary>
public sealed partial class PowerCoreController
{
    /// <summary>The cable to what it powers.</summary>
    public MaterialSwitchController? wires;

    public AudioSource? m_audioSource;
    public AudioClip? m_insertSound;
    public AudioClip? m_removeSound;
    public ParticleSystem? m_particles;

    public MeshRenderer? m_mesh1;
    public Material[] m_defaultMats = [];
    public Material[] m_activatedMats = [];
    public bool m_hasActivatedMats;

    public RealtimeCeilingLight? m_attachedLight;
    public Colour m_inactiveColor = new(1, 0, 0);
    public Colour m_activeColor = new(0, 1, 0);

    public void SetOnMaterials() => Dress(m_activatedMats, m_activeColor, true);

    public void SetDefaultMats() => Dress(m_defaultMats, m_inactiveColor, false);

    private void Dress(Material[] materials, Colour light, bool isActive)
    {
        m_hasActivatedMats = isActive;
        if (m_mesh1 != null)
            m_mesh1.Materials = materials;
        // For a tablet, the key check runs after this and may replace the colour with that of a
        // valid or invalid key.
        m_attachedLight?.SetLightColor(light);
    }

    /// <summary>
    /// For insertions that must stay quiet, such as from a save: no sound, event or cable follows.
    /// </summary>
    private void ShowInserted(BlocScript core)
    {
        core.Get<PowerCoreBlocController>()?.IsInserted();
        SetOnMaterials();
    }

    private void PlayParticles()
    {
        if (m_particles == null || !OptionsController.showsParticles)
            return;
        // Off first, so that the next line is a real activation even if the object is still active
        // from an earlier insertion.
        m_particles.Object.SetActive(false);
        m_particles.Object.SetActive(true);
        m_particles.Play();
    }
}
