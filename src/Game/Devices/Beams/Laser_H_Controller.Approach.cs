namespace Velorn.Game.Devices;

/// <summary>
/// A laser that wanders announces itself, too: before its beam reaches the player, a tone climbs on the side from which it comes,
/// and its light falls on what is around him. Neither disturbs whoever stands behind something.
/// </summary>
public sealed partial class Laser_H_Controller
{
    /// <summary>Time for a step back into the shade.</summary>
    public const float ApproachSeconds = 1.1f;

    private const float ApproachLight = 3;

    /// <summary>Follows the beam's nearest place to the player. Only active during the warning.</summary>
    public SceneObject? m_approach;

    private void StepApproach()
    {
        if (m_approach == null)
            return;
        var seconds = IsShining && Controls.Instance is { health.Lives: true } player ? SecondsUntilItHits(player) : float.PositiveInfinity;
        var comes = seconds < ApproachSeconds;
        if (comes && m_approach.Get<Light>() is { } light)
            light.Intensity = ApproachLight * (1 - 0.8f * seconds / ApproachSeconds);
        if (comes != m_approach.Active)
            m_approach.SetActive(comes);
    }

    private float SecondsUntilItHits(Controls player)
    {
        if (!movingLaser || !currentWaypoint.Exists() || movingSpeed <= 0)
            return float.PositiveInfinity;
        var course = currentWaypoint.Position - beamStart;
        var (far, aside) = (course.Length(), player.Object.Position - beamStart);
        if (far < 0.01f)
            return float.PositiveInfinity;
        course /= far;
        m_approach!.Position = beamStart + beamWay * Vector3.Dot(aside, beamWay);
        // His near side, his middle and his far side: something may cover a part of him.
        foreach (var side in (ReadOnlySpan<float>)[-0.9f, 0, 0.9f])
        {
            var ahead = Vector3.Dot(aside, course) + side * player.character.Radius;
            var seconds = MathF.Max(0, timerBeforeNextWaypoint) + ahead / movingSpeed;
            // It may have passed him, or turn back before.
            if (ahead >= 0 && ahead <= far && seconds < ApproachSeconds
                && Cast(beamStart + course * ahead, out var hit) && hit.Object.Tag == "Player")
                return seconds;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Whether a beam that comes by would touch him where he stands, if only at one side.</summary>
    public bool Finds(Controls player)
    {
        Aim();
        var (start, course) = (Object.Position, Object.Right);
        var aside = Vector3.Dot(player.Object.Position - start, course);
        foreach (var side in (ReadOnlySpan<float>)[-1, 0, 1])
        {
            // Not quite at his edge, which it would only graze.
            if (Cast(start + course * (aside + side * 0.97f * player.character.Radius), out var hit) && hit.Object.Tag == "Player")
                return true;
        }
        return false;
    }
}
