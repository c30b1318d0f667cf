/*
 * Casts up to two rays along the eye's direction while the taser is raised. The first finds the
 * object and point that a shot would meet, which FingerHit later reads. The second, with its own
 * layers and range, runs only with the auto aim option and starts or ends the player's aim assist.
 */
namespace Velorn.Game.Gadgets;

/// <summary>What the raised taser points at.</summary>
public sealed partial class GunController
{
    private const float SightLength = 1000;

    /// <summary>The layers on which the aim assist looks for targets.</summary>
    public int autoAimLayer = Layers.Hittable;

    public float autoAimMaxDistance = 200;

    /// <summary>Where shots leave the taser; without one they leave the eye.</summary>
    public SceneObject? origin;

    private SceneObject? currentlyAimedTarget;

    private void FollowSight(Controls player)
    {
        if (!m_isAiming)
            return;
        var eye = player.envCamera.Object;
        var start = (origin ?? eye).Position;
        // Cleared before the ray, so that a miss leaves FingerHit no target from an earlier frame.
        currentlyAimedTarget = null;
        if (World.Physics.RayCast(start, eye.Forward, SightLength, out var hit, shootLayer, hitTriggers: false))
        {
            currentlyAimedTarget = hit.Object;
            currentAimedAtPoint = hit.Point;
            // The point straight ahead of the eye, as far off as the hit. With the eye at zero
            // looking along Z and a hit at (3, 0, 4), centre is (0, 0, 5) and the offset (-3, 0,
            // 1).
            var centre = eye.Position + eye.Forward * Vector3.Distance(eye.Position, hit.Point);
            currentWorldOffsetBetweenCenterAndAimedPoint = centre - hit.Point;
        }
        if (OptionsController.autoAim)
            HandleAutoAim(player, start, eye.Forward);
    }

    /// <summary>Offers the player's aim assist what lies in the sight.</summary>
    private void HandleAutoAim(Controls player, Vector3 start, Vector3 direction)
    {
        // The tag sits on the object hit, but its parent is the target.
        if (currentAmmo > 0 && World.Physics.RayCast(start, direction, autoAimMaxDistance, out var hit, autoAimLayer)
            && hit.Object is { Tag: "AutoAim", Parent: { } target } && IsTarget(target))
        {
            if (!Controls.currentlyAutoAiming)
                player.OnAutoAimEnter(target, start);
            return;
        }
        player.ResetAutoAimPreviousObject();
        if (Controls.currentlyAutoAiming)
            player.OnAutoAimExit();
        InGameUIManager.Instance.ShowStabilizing(false);
    }

    private static bool IsTarget(SceneObject target) => target.Get<BoucingPumpkin>() != null
        || target.Get<InterrupteurController>() is { canBeUsed: true, busy: false, ignoreLaser: false };
}
