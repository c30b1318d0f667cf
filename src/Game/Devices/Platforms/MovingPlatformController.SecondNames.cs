/*
 * Gives views of the movement's state and ways to stop, resume and reset it. ForceStop and
 * ForceResume bypass the toggling of Activate and Deactivate, and the resets build on them:
 * ResetPattern calls ResetToOriginalWaypoint, which changes the target between a stop and a
 * resume.
 */
namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class MovingPlatformController
{
    public float GetTheoreticalRemainingTravelTime() => TravelTime(GetRemainingDistance());
    public float GetTheorethicalTotalTravelTime() => TravelTime(currentWaypointTotalDistance);
    /// <summary>
    /// MoveOn alone writes lastFramePosition, so during a wait this still gives the last step, in
    /// metres a frame.
    /// </summary>
    public Vector3 GetVelocitySlow() => Object.Position - lastFramePosition;
    public Vector3 GetLastStoppedPos() => lastStoppedPosition;
    public Vector3 GetPreviousWaypointPosition() => previousWaypointPos;
    public float GetWaypointActiveTime() => currentWaypointActiveTime;

    public void ResetToOriginalWaypoint()
    {
        if (currentWaypoint == m_initialWaypoint)
            return;
        if (currentWaypoint.Exists())
            previousWaypointPos = currentWaypoint.Position;
        ForceStop();
        if (m_initialWaypoint.Exists())
            Target(m_initialWaypoint);
        MeasureLeg(Object.Position);
        timerBeforeNextWaypoint = 0;
        // It runs afterwards even if it stood before.
        ForceResume();
    }

    /// <summary>Back to the beginning of the path.</summary>
    public void ResetPattern()
    {
        ResetToOriginalWaypoint();
        if (!currentWaypoint.Exists() || currentWaypointScript == null)
            return;
        timerBeforeNextWaypoint = currentWaypointScript.waitHere;
        Object.Position = lastStoppedPosition = currentWaypoint.Position;
        currentWaypointTotalDistance = 0;
    }

    /// <summary>
    /// Uses the speed of the last step, so before the first one the result is 0; 6 m at 3 m/s give
    /// 2 s.
    /// </summary>
    private float TravelTime(float distance) => distance > 0 && rawUnitsPerSecond > 0 ? distance / rawUnitsPerSecond : 0;

    public void DeactivateIfActivated()
    {
        // Deactivate starts a platform that stands, hence the check.
        if (activated)
            Deactivate();
    }

    /// <summary>Stops it without any events.</summary>
    public void ForceStop()
    {
        MeasureLeg(Object.Position);
        lastStoppedPosition = Object.Position;
        // Skips onDeactivate and the reversal, but Stop still fires onEveryStopMoving if it was
        // running. The wait's timer is kept for ForceResume.
        Stop();
    }

    public void ForceResume()
    {
        if (activated)
            return;
        lastStoppedPosition = Object.Position;
        MeasureLeg(Object.Position);
        Run();
    }

    public void AllowInCutscenes() => activeDuringKine = true;
    public void DisallowInCutscenes() => activeDuringKine = false;
    public Vector3 GetVelocity() => currentVelocity;
    public float GetRawUnitsPerSecond() => rawUnitsPerSecond;
    public float GetAccelerationMultiplier() => accelerationMultiplier;
    public bool GetKillZoneState() => killzone is { Active: true };
}
