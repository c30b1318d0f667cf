using System.Runtime.InteropServices;

namespace Velorn.Game.Devices;

/// <summary>The way of the light, from mirror to mirror.</summary>
public sealed partial class LightLaserController
{
    private const float Reach = 2000;

    /// <summary>The corners of the beam, with its beginning and its end.</summary>
    private readonly List<Vector3> laserHitPoints = [];

    private readonly List<LightMirrorController> touchedLightMirrors = [];

    /// <summary>What stops it. The player does, and so does what he carries.</summary>
    public int m_layer = Layers.Hittable & ~(1 << GameLayers.TransparentFX | 1 << GameLayers.PlayerCollisionOnly);

    /// <summary>Mirrors throw it back as mirrors do. Otherwise it leaves along their x axis.</summary>
    public bool realisticReflection = true;

    /// <summary>Stands where the beam ends.</summary>
    public SceneObject? impact;

    /// <summary>Follows the light to its end. Answers the switch that it rests on.</summary>
    private InterrupteurController? Trace()
    {
        touchedLightMirrors.Clear();
        laserHitPoints.Clear();
        var (at, way) = (Object.Position, Object.Forward);
        laserHitPoints.Add(at);
        CastHit hit;
        while (BeamRay.Cast(at, way, Reach, m_layer, out hit))
        {
            // A mirror that is met again has no more to give.
            if (hit.Object.Get<LightMirrorController>() is not { } mirror || touchedLightMirrors.Contains(mirror))
                break;
            touchedLightMirrors.Add(mirror);
            // The glass is in its middle, whatever frame it stands in.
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

    /// <summary>A receiver that turns has a still collider for the light.</summary>
    private static InterrupteurController? SwitchOf(SceneObject lit) =>
        lit.Name == "DetectionCollider" ? lit.Parent?.Get<InterrupteurController>()
        : lit.Get<InterrupteurController>() is { isLightLaserSwitch: false } receiver ? receiver : null;
}
