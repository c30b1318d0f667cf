namespace Velorn.Game.Gadgets;

/// <summary>
/// The taser in the player's hand, one in a level. While it is raised, a line of light runs to whatever the middle of
/// the picture rests on, its screen names targets, and a shot works them from afar. A second one turns on the page
/// where its colours are chosen.
/// </summary>
public sealed partial class GunController : Component
{
    private static GunController? instance;

    /// <summary>This copy belongs to the customisation page: it neither aims nor shoots.</summary>
    public bool isPreviewTaser;

    /// <summary>The taser and the hand around it.</summary>
    public SceneObject? mesh;

    /// <summary>How both move with the player.</summary>
    public Animator? animator;

    /// <summary>Draws the taser over the world, so that it never sinks into a wall.</summary>
    private Camera? gunCamera;

    /// <summary>The level's taser, or none.</summary>
    public static GunController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate()
    {
        FillShotSounds();
        maxAmmo = defaultMaxAmmo;
        if (!isPreviewTaser)
            instance = this;
    }

    protected override void OnEnable()
    {
        ShowAmmoBar();
        screenAnimation?.Sample();
    }

    protected override void OnStart()
    {
        if (isPreviewTaser)
            return;
        gunCamera = Object.Parent?.Get<Camera>();
        screenObj?.SetActive(false);
        laserDotT?.SetActive(false);
        RefreshTaserColorSet();
        if (!m_isAiming)
            mesh?.SetActive(false);
    }

    protected override void OnLateFrame()
    {
        if (isPreviewTaser)
        {
            ShowPreviewLine();
            return;
        }
        var player = Controls.Instance;
        if (player != null)
            FollowSight(player);
        PlaceLaserDot();
        if (player != null)
            TakeAimInput(player);
        RaiseOrLower(player);
        TakeShootInput(player);
    }

    protected override void OnDisable() => laserDotT?.SetActive(false);

    /// <summary>Its dot lies somewhere in the level.</summary>
    protected override void OnDestroy() => laserDotT?.Destroy();

    /// <summary>Takes the taser off the picture, whatever it is doing.</summary>
    public void HideTaser(bool state)
    {
        if (!isPreviewTaser && gunCamera.Exists())
            gunCamera.Enabled = !state;
    }
}
