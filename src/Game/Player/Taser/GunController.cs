namespace Velorn.Game.Player;

/// <summary>
/// The player's taser, one in each level. While raised, it shows a laser line to the aimed point, its screen names
/// targets, and shots activate them. A second instance is the preview on the page for its
/// colours.
/// </summary>
public sealed partial class GunController : Component
{
    private static GunController? instance;

    /// <summary>The preview on the colour page: it neither aims nor shoots.</summary>
    public bool isPreviewTaser;

    /// <summary>The model of taser and hand.</summary>
    public SceneObject? mesh;

    /// <summary>Animates both with the player's movement.</summary>
    public Animator? animator;

    /// <summary>Draws the taser over the world, so that it does not clip into walls.</summary>
    private Camera? gunCamera;

    /// <summary>The level's taser, or null.</summary>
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

    /// <summary>The dot is not a child.</summary>
    protected override void OnDestroy() => laserDotT?.Destroy();
}
