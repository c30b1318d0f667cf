using System.Runtime.InteropServices;

namespace Velorn.Game.Devices;

/// <summary>Traces the light from mirror to mirror.</summary>
public sealed partial class LightLaserController
{
    private const float Reach = 2000;

    /// <summary>The beam's points, from start to end.</summary>
    private readonly List<Vector3> laserHitPoints = [];

    /// <summary>The mirrors that turn it, each with the side that it came from.</summary>
    private readonly List<(LightMirrorController Mirror, bool IsFromBehind)> touchedLightMirrors = [];

    /// <summary>The layers that block it, including the player and what he carries.</summary>
    public int m_layer = Layers.Hittable & ~(1 << GameLayers.TransparentFX | 1 << GameLayers.PlayerCollisionOnly);

    /// <summary>Mirrors reflect physically. Otherwise the light leaves along the mirror's x axis.</summary>
    public bool realisticReflection = true;

    /// <summary>Placed at the end of the beam.</summary>
    public SceneObject? impact;

    /// <summary>Shown around a player who stands in the beam, who could otherwise not see why it ends behind him.</summary>
    public SceneObject? glowOnPlayer;

    /// <summary>Whether that mirror turns the light now.</summary>
    public bool IsTurnedBy(LightMirrorController mirror) => activated && touchedLightMirrors.Exists(one => one.Mirror == mirror);

    private bool IsTurnedByHand => touchedLightMirrors.Exists(one => one.Mirror.Get<BlocScript>() is { activated: true });

    /// <summary>Traces the light to its end. Returns the receiver there, if any.</summary>
    private InterrupteurController? Trace()
    {
        touchedLightMirrors.Clear();
        laserHitPoints.Clear();
        var (at, way) = (Object.Position, Object.Forward);
        laserHitPoints.Add(at);
        CastHit hit;
        // The player does not block the beam while he holds a mirror in its place.
        var stopping = HandController.Instance is { IsMirrorInPlace: true } ? m_layer & ~(1 << GameLayers.Player) : m_layer;
        while (BeamRay.Cast(at, way, Reach, stopping, out hit))
        {
            if (hit.Object.Get<LightMirrorController>() is not { } mirror)
                break;
            if (!mirror.Meets(hit.Point, way, out var onGlass, out var normal))
            {
                // It passes beside the glass, through the room that only the mirror's foot needs.
                at = hit.Point + way * 0.001f;
                continue;
            }
            // Both sides turn it alike, but between two mirrors it must end at last.
            var side = (mirror, Vector3.Dot(way, normal) > 0);
            if (touchedLightMirrors.Contains(side))
                break;
            touchedLightMirrors.Add(side);
            at = onGlass;
            way = realisticReflection ? Vector3.Reflect(way, normal) : hit.Object.Right;
            laserHitPoints.Add(at);
        }
        var isStopped = hit.Collider != null;
        laserHitPoints.Add(isStopped ? hit.Point : at + way * Reach);
        line?.SetPoints(CollectionsMarshal.AsSpan(laserHitPoints));
        if (impact.Exists())
        {
            impact.SetActive(isStopped);
            if (isStopped)
                impact.SetPose(hit.Point, Angles.Look(hit.Normal));
        }
        var player = isStopped && hit.Object.Layer == GameLayers.Player ? Controls.Instance : null;
        if (glowOnPlayer.Exists())
        {
            glowOnPlayer.SetActive(player != null);
            if (player != null)
                glowOnPlayer.Position = player.view.Head.Position + player.view.Head.Forward * 0.3f;
        }
        return isStopped ? SwitchOf(hit.Object) : null;
    }

    /// <summary>A rotating receiver has a separate, fixed collider.</summary>
    private static InterrupteurController? SwitchOf(SceneObject lit) =>
        lit.Name == "DetectionCollider" ? lit.Parent?.Get<InterrupteurController>()
        : lit.Get<InterrupteurController>() is { isLightLaserSwitch: false } receiver ? receiver : null;
}
