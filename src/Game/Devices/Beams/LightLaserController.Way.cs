using System.Runtime.InteropServices;

namespace Velorn.Game.Devices;

/// <summary>Traces the light from mirror to mirror.</summary>
public sealed partial class LightLaserController
{
    private const float Reach = 2000;

    /// <summary>The beam's points, from start to end.</summary>
    private readonly List<Vector3> laserHitPoints = [];

    private readonly List<LightMirrorController> touchedLightMirrors = [];

    /// <summary>The layers that block it, including the player and what he carries.</summary>
    public int m_layer = Layers.Hittable & ~(1 << GameLayers.TransparentFX | 1 << GameLayers.PlayerCollisionOnly);

    /// <summary>Mirrors reflect physically. Otherwise the light leaves along the mirror's x axis.</summary>
    public bool realisticReflection = true;

    /// <summary>Placed at the end of the beam.</summary>
    public SceneObject? impact;

    /// <summary>Traces the light to its end. Returns the receiver there, if any.</summary>
    private InterrupteurController? Trace()
    {
        touchedLightMirrors.Clear();
        laserHitPoints.Clear();
        var (at, way) = (Object.Position, Object.Forward);
        laserHitPoints.Add(at);
        CastHit hit;
        while (BeamRay.Cast(at, way, Reach, m_layer, out hit))
        {
            // A mirror that was hit before ends the beam.
            if (hit.Object.Get<LightMirrorController>() is not { } mirror || touchedLightMirrors.Contains(mirror))
                break;
            touchedLightMirrors.Add(mirror);
            // Continue from the mirror's middle, where the glass is.
            at = hit.Point + way * (Vector3.Dot(hit.Object.Position - hit.Point, hit.Normal) / Vector3.Dot(way, hit.Normal));
            way = realisticReflection ? Vector3.Reflect(way, hit.Normal) : hit.Object.Right;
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
        return isStopped ? SwitchOf(hit.Object) : null;
    }

    /// <summary>A rotating receiver has a separate, fixed collider.</summary>
    private static InterrupteurController? SwitchOf(SceneObject lit) =>
        lit.Name == "DetectionCollider" ? lit.Parent?.Get<InterrupteurController>()
        : lit.Get<InterrupteurController>() is { isLightLaserSwitch: false } receiver ? receiver : null;
}
