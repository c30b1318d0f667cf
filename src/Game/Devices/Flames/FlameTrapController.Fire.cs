namespace Velorn.Game.Devices;

/// <summary>The fire's effects and its damage zone.</summary>
public sealed partial class FlameTrapController
{
    /// <summary>How far the zone has grown, from 0 to 1.</summary>
    private float timeSinceTurnOn;

    private Vector2 defaultFlameLength = Vector2.One;
    private Vector3 defaultDOTSize = Vector3.One;

    public ParticleSystem? particles;
    public MeshRenderer? m_meshRenderer;
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];
    public bool useLight;
    public Light? flameLight;

    /// <summary>Looped while it burns.</summary>
    public AudioSource? fireSound;

    /// <summary>Played when it ignites.</summary>
    public AudioClip? ignitionSound;

    /// <summary>Active for a moment before each burst.</summary>
    public SceneObject? warning;

    public DOT? dot;
    public bool doesDamage = true;

    /// <summary>Seconds before the fire starts to damage.</summary>
    public float dotActvationDelay = -1;

    /// <summary>The zone grows along its z axis with the fire.</summary>
    public bool useDOTScaling;
    public float dotScalingSpeed = 1;

    public void EnableDOTNow()
    {
        if (doesDamage)
            dot?.Object.SetActive(true);
    }

    private void SetUp()
    {
        if (isSetUp)
            return;
        isSetUp = true;
        if (particles != null)
            defaultFlameLength = particles.Lifetime;
        if (dot != null)
            defaultDOTSize = dot.Object.LocalScale;
        warning?.SetActive(false);
    }

    private void Warn() => warning?.SetActive(true);

    private void ShowBurning(bool isBurning)
    {
        warning?.SetActive(false);
        if (isBurning)
        {
            fireSound?.Play();
            fireSound?.PlayOnce(ignitionSound);
        }
        else
        {
            fireSound?.Stop();
        }
        if (m_meshRenderer == null)
            return;
        m_meshRenderer.Materials = isBurning ? onMaterials : offMaterials;
        if (useLight && flameLight != null)
            flameLight.Enabled = isBurning;
    }

    private void GrowZone()
    {
        timeSinceTurnOn = MathF.Min(1, timeSinceTurnOn + Time.Delta * dotScalingSpeed);
        if (dot != null && dot.Object.LocalScale.Z != timeSinceTurnOn)
            dot.Object.LocalScale = new Vector3(1, 1, timeSinceTurnOn);
    }
}
