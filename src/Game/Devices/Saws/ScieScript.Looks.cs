/*
 * Finds a saw's parts once and switches between a running and a stopped look. Whether it has a
 * RotationScie decides the kind: with one, the blade runs up or down and the on and off meshes
 * swap; without one, an animator is enabled or disabled instead.
 */
namespace Velorn.Game.Devices;

/// <summary>A saw's sounds and looks.</summary>
public sealed partial class ScieScript
{
    public RotationScie? rotationScript;

    /// <summary>A wooden horse, without a blade.</summary>
    public bool isHorse;
    public Animator? animator;

    public MeshRenderer? offMesh;
    public MeshRenderer? onMesh;
    public bool hasOnMaterials;

    public AudioSource? m_audioSource;
    public AudioClip? scieSound;

    /// <summary>Its solid collider while it is off.</summary>
    public BoxCollider? m_collision;
    public Collider? additionalOffCollider;

    /// <summary>
    /// Matches only the meshes to the activated state; blade, sound and animator start in
    /// ShowRunning.
    /// </summary>
    public void FirstInitAfterLevelLoad()
    {
        SetUp();
        if (activated)
            SetOnMaterials();
        else
            SetOffMaterials();
    }

    public void SetOnMaterials() => ShowMesh(isOn: true);

    public void SetOffMaterials() => ShowMesh(isOn: false);

    private void SetUp()
    {
        if (isSetUp)
            return;
        isSetUp = true;
        m_collision ??= Object.FindChild("Collision")?.Get<BoxCollider>();
        rotationScript ??= Object.GetInChildren<RotationScie>(includeInactive: true);
        // Replaces any value set before. ShowRunning relies on it to use rotationScript without a
        // null check, so SetUp has to run first.
        isHorse = rotationScript == null;
        if (isHorse)
        {
            animator ??= Get<Animator>();
            if (animator != null)
                animator.Enabled = false;
        }
        else
        {
            offMesh ??= MeshNamed("Scie_OFF");
            onMesh ??= MeshNamed("Scie_ON");
        }
        SetOffMaterials();
    }

    private MeshRenderer? MeshNamed(string name) =>
        Object.GetAllInChildren<MeshRenderer>(includeInactive: true).FirstOrDefault(mesh => mesh.Object.Name == name);

    private void ShowRunning()
    {
        if (isHorse)
        {
            if (animator == null)
                return;
            animator.Enabled = true;
            animator.Play("HorseUpDown");
            return;
        }
        rotationScript!.RunUp(m_audioSource, scieSound);
        SetOnMaterials();
    }

    private void ShowStopped()
    {
        if (animator != null)
            animator.Enabled = false;
        // The blade takes up to 1.4 seconds to run out, while the meshes swap at once.
        rotationScript?.RunDown();
        SetOffMaterials();
    }

    private void ShowMesh(bool isOn)
    {
        // Without the wanted mesh nothing changes, so the other one is not hidden with nothing to
        // replace it.
        if (isHorse || (isOn ? onMesh : offMesh) == null)
            return;
        hasOnMaterials = isOn;
        if (onMesh != null)
            onMesh.Enabled = isOn;
        if (offMesh != null)
            offMesh.Enabled = !isOn;
    }
}
