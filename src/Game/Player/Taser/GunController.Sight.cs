namespace Velorn.Game.Player;

/// <summary>The laser line to the aimed point with its dot, and the targets for the aim assist.</summary>
public sealed partial class GunController
{
    private const float SightLength = 1000;

    /// <summary>The line's length when it hits nothing, in metres.</summary>
    private const float FreeLineLength = 30;

    /// <summary>The layers that stop the line and shots.</summary>
    public int shootLayer = GameLayers.Shot;

    /// <summary>The same layers, and the marks around targets.</summary>
    public int autoAimLayer = GameLayers.Shot | 1 << GameLayers.AutoAim;

    public float autoAimMaxDistance = 200;

    /// <summary>Where the line starts.</summary>
    public SceneObject? origin;

    /// <summary>The line. Shown and hidden by the player's code.</summary>
    public LineRenderer? laser;

    /// <summary>The dot at the line's end, with its material, light and star.</summary>
    public SceneObject? laserDotT;
    public Material? laserDotMat;
    public Light? laserDotLight;
    public LensFlare? laserFlare;

    /// <summary>The dot is allowed.</summary>
    public bool showLaserPoint;

    public bool isAimingAtEmptySpace = true;

    /// <summary>The aimed point; zero while the taser is lowered.</summary>
    public Vector3 currentAimedAtPoint;
    internal Vector3 currentAimedAtNormal;
    internal SceneObject? currentlyAimedTarget;
    internal float m_laserPointSizeFactor = 1;

    /// <summary>The line has the look for targets.</summary>
    internal bool interactionLaserState;
    private Colour laserPointColor = new(0.6f, 0.9f, 1);

    private void FollowSight(Controls player)
    {
        if (!player.belongings.IsTaserOut || player.control.IsWatching)
        {
            showLaserPoint = false;
            return;
        }
        var eye = player.view.Camera.Object;
        if (HasLine)
            AimAlong(player.view.Camera);
        if (m_isAiming)
            HandleAutoAim(player, eye.Position, eye.Forward);
    }

    /// <summary>
    /// Converts the muzzle's position from the taser's camera to the player's, as both have different fields of
    /// view.
    /// </summary>
    private Vector3 FindMuzzle(Camera eye)
    {
        if (origin == null)
            return eye.Object.Position;
        return gunCamera.Exists() ? eye.ScreenToWorld(gunCamera.WorldToScreen(origin.Position)) : origin.Position;
    }

    private void AimAlong(Camera view)
    {
        var (eye, forward) = (view.Object.Position, view.Object.Forward);
        var start = FindMuzzle(view);
        if (!World.Physics.RayCast(eye, forward, SightLength, out var hit, shootLayer, hitTriggers: false))
        {
            DrawLine(start, eye + forward * FreeLineLength);
            isAimingAtEmptySpace = true;
            showLaserPoint = false;
            ShowGunScreen(false, true);
            return;
        }
        (currentAimedAtPoint, currentAimedAtNormal, currentlyAimedTarget) = (hit.Point, hit.Normal, hit.Object);
        DrawLine(start, hit.Point);
        isAimingAtEmptySpace = false;
        showLaserPoint = true;
        m_laserPointSizeFactor = float.Lerp(0.4f, 4, Math.Clamp(hit.Distance / 15, 0, 1));
        ShowTarget(hit.Object);
    }

    private void ShowPreviewLine()
    {
        if (laser is { Enabled: true } && origin != null)
            DrawLine(origin.Position, origin.Position + origin.Forward * FreeLineLength);
    }

    private void DrawLine(Vector3 start, Vector3 end)
    {
        if (laser == null)
            return;
        laser.SetPoint(0, start);
        laser.SetPoint(1, end);
    }

    private void PlaceLaserDot()
    {
        if (laserDotT == null)
            return;
        var isShown = showLaserPoint && laser is { Enabled: true };
        laserDotT.SetActive(isShown);
        if (!isShown)
            return;
        laserDotT.SetPose(currentAimedAtPoint, Angles.FromTo(Vector3.UnitY, currentAimedAtNormal));
        laserDotT.LocalScale = new Vector3(m_laserPointSizeFactor);
    }

    /// <param name="active">Aimed at a target.</param>
    /// <param name="impossible">The target can't be used now.</param>
    public void SetInteractionLaser(bool active, bool impossible = false, bool forceUpdate = false)
    {
        if (active && impossible)
            Dress(0.016f, new Colour(1, 0.2f, 0.2f, 0.8f), new Colour(1, 0.2f, 0.2f));
        else if (active && (!interactionLaserState || forceUpdate))
            Dress(0.024f, activeLaserColor, desiredActiveLaserPointColor);
        else if (!active && (interactionLaserState || forceUpdate))
            Dress(0.016f, defaultLaserColor, desiredLaserPointColor);
        interactionLaserState = active;
        if (laserDotMat != null)
            laserDotMat.Colour = laserDotMat.Emission = laserPointColor;
        if (laserDotLight != null)
            laserDotLight.Colour = laserPointColor;
        if (laserFlare != null)
            laserFlare.Colour = laserPointColor;
    }

    private void Dress(float width, Colour line, Colour dot)
    {
        laserPointColor = dot;
        if (laser == null)
            return;
        (laser.StartWidth, laser.EndWidth) = (width * 0.6f, width);
        laser.StartColour = laser.EndColour = line;
    }

    /// <summary>Passes the target in view to the player's aim assist.</summary>
    private void HandleAutoAim(Controls player, Vector3 eye, Vector3 forward)
    {
        if (!Controls.IsAimHelped)
            return;
        if (currentAmmo > 0 && World.Physics.RayCast(eye, forward, autoAimMaxDistance, out var hit, autoAimLayer)
            && hit.Object is { Tag: "AutoAim", Parent: { } target } && IsAssisted(target))
        {
            if (!Controls.currentlyAutoAiming)
                player.aimAssist.Offer(target, eye);
            return;
        }
        player.aimAssist.ForgetRefused();
        if (Controls.currentlyAutoAiming)
            player.aimAssist.Leave();
    }

    /// <summary>Nobody is helped to ring the bell that costs him his row.</summary>
    private static bool IsAssisted(SceneObject target) => target.Get<BoucingPumpkin>() != null
        || AnswersShots(target) && !(target.Get<Bell>() is { } bell && XmasManager.Instance?.BreaksRow(bell) == true);

    private static bool AnswersShots(SceneObject target) =>
        target.Get<InterrupteurController>() is { canBeUsed: true, busy: false, ignoreLaser: false };
}
