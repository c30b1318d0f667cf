/*
 * Steps the platform along a chain of nodes. While timerBeforeNextWaypoint is above zero, OnFrame
 * calls WaitHere, which ends in Depart; otherwise MoveOn goes towards currentWaypoint until it is
 * within Near, and the next frame calls Arrive. Arrive sets the wait and makes the following node
 * the target, so during a wait currentWaypoint is already the next one and
 * waypointScriptBeforeChange the one reached. Time that doesn't fit into whole frames collects in
 * late and shortens the next wait.
 */
namespace Velorn.Game.Devices;

/// <summary>Movement along the path.</summary>
public sealed partial class MovingPlatformController
{
    /// <summary>The node that it is heading for. On arrival this is already the next one.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>That node's index among its siblings.</summary>
    public int currentWaypointIndex;

    private SceneObject? m_initialWaypoint;
    private Waypoint? currentWaypointScript;

    /// <summary>The node reached last.</summary>
    private Waypoint? waypointScriptBeforeChange;

    private float currentWaypointSpeedMultiplier = 1;
    private float timerBeforeNextWaypoint;

    /// <summary>Seconds by which it is late: ways and waits rarely end with a frame. The next wait is that much shorter.</summary>
    private float late;

    private float currentWaypointActiveTime;
    private float currentWaypointTotalDistance;
    private Vector3 lastFramePosition, lastStoppedPosition, previousWaypointPos;

    public float GetRemainingDistance() =>
        currentWaypoint.Exists() ? Vector3.Distance(Object.Position, currentWaypoint.Position) : 0;

    public void SetWaypointIndex(int _newIndex) => currentWaypointIndex = _newIndex;

    /// <summary>Heads for the sibling node with that index.</summary>
    public void SetCurrentWaypointFromIndex()
    {
        // The siblings are found through the current node, so without one there is no path to
        // search.
        if (!currentWaypoint.Exists())
            return;
        SetPart(currentWaypointScript?.enableOnReach, false);
        SetPart(currentWaypointScript?.enableWhileMoving, false);
        SetPart(currentWaypointScript?.disableOnLeave, false);
        previousWaypointPos = currentWaypoint.Position;
        lastStoppedPosition = Object.Position;
        var siblings = currentWaypoint.Parent?.Children;
        currentWaypoint = siblings != null && currentWaypointIndex < siblings.Count ? siblings[currentWaypointIndex] : null;
        currentWaypointScript = currentWaypoint?.Get<Waypoint>();
        MeasureLeg(Object.Position);
    }

    private void WaitHere()
    {
        ReleaseRider();
        currentWaypointActiveTime = 0;
        currentlyMoving = false;
        if (autoKillZoneEnabling)
        {
            SetPart(killzone, false);
            SetPart(killzone2, false);
        }
        timerBeforeNextWaypoint -= Time.Delta;
        if (timerBeforeNextWaypoint > 0)
            return;
        // The overshoot is kept: with 0.015 s left and a frame of 0.02 s, late becomes 0.005.
        late = -timerBeforeNextWaypoint;
        Depart();
    }

    /// <summary>
    /// Runs at the end of a wait. A node with no wait is left through MoveOn, which therefore
    /// switches the target's parts and measures the leg itself.
    /// </summary>
    private void Depart()
    {
        timerBeforeNextWaypoint = 0;
        PlayDeparture();
        SetPart(currentWaypointScript?.enableWhileMoving, true);
        SetPart(currentWaypointScript?.disableWhileMoving, false);
        if (waypointScriptBeforeChange.Exists() && waypointScriptBeforeChange.disableOnLeave.Exists())
        {
            if (waypointScriptBeforeChange.Object != currentWaypoint)
                waypointScriptBeforeChange.disableOnLeave.SetActive(false);
            previousWaypointPos = waypointScriptBeforeChange.Object.Position;
        }
        MeasureLeg(Object.Position);
    }

    private void MoveOn(Vector3 goal)
    {
        var from = Object.Position;
        // SetCurrentWaypointFromIndex doesn't read the new node's speed factor; it is picked up
        // here, on the first step from standstill.
        if (!currentlyMoving && currentWaypointScript != null)
        {
            SetPart(currentWaypointScript.enableWhileMoving, true);
            SetPart(currentWaypointScript.disableWhileMoving, false);
            currentWaypointSpeedMultiplier = currentWaypointScript.speedMultiplier;
        }
        currentlyMoving = true;
        lastFramePosition = from;
        accelerationMultiplier = 1;
        if (currentWaypointTotalDistance <= 0)
            MeasureLeg(from);
        if (currentWaypointScript is { onReachObjectDistance: not 0 } node && GetRemainingDistance() <= node.onReachObjectDistance)
            SetPart(node.enableOnReach, true);

        rawUnitsPerSecond = movingSpeed * currentWaypointSpeedMultiplier * GetSpeedRunModeMultiplier();
        var to = Smoothing.MoveTowards(from, goal, Time.Delta * rawUnitsPerSecond * accelerationMultiplier);
        if (Vector3.Distance(to, goal) <= Near)
            to = goal;
        currentVelocity = to - from;
        // Only part of the last frame is needed: 0.03 m at 2 m/s takes 0.015 s of a 0.02 s frame,
        // so 0.005 s is added. At zero speed the goal isn't reached, so the division is skipped.
        if (to == goal)
            late += Time.Delta - currentVelocity.Length() / rawUnitsPerSecond;
        currentWaypointActiveTime += Time.Delta;
        CarryObjects();
        Object.Position = to;
        CarryPlayer();

        if (!autoKillZoneEnabling)
            return;
        if (currentVelocity.Y < 0)
            SetPart(killzone, true);
        else if (currentVelocity.Y > 0)
            SetPart(killzone2, true);
    }

    private void Arrive()
    {
        currentWaypointActiveTime = 0;
        // Cleared before Deactivate, which would otherwise take this for a stop under way and,
        // with revertIfMoving, send the platform back.
        currentlyMoving = false;
        if (isSmasher)
            Strike(isImpact: currentWaypoint!.Name == "1");
        var node = currentWaypointScript;
        late += Time.Delta;
        timerBeforeNextWaypoint = node?.waitHere ?? 0;
        // Arriving takes a frame without movement, which counts as late too: 0.005 + 0.02 s turns
        // a wait of 1 s into 0.975. The minimum keeps the timer above zero, so that OnFrame still
        // goes through WaitHere and Depart. After a zero wait, late is carried on to a later node.
        if (timerBeforeNextWaypoint > 0)
            (timerBeforeNextWaypoint, late) = (MathF.Max(1e-4f, timerBeforeNextWaypoint - late), 0);
        if (IsLift || timerBeforeNextWaypoint == Waypoint.StopHere)
        {
            // The reached node is still the target here, so Deactivate switches off that node's
            // parts; its enableOnReach is switched on afterwards.
            Deactivate();
            if (IsLift)
                OpenLift();
        }
        if (node != null)
        {
            if (node.deactivateAfterFirstMove)
            {
                Object.SetActive(false);
                node.deactivateAfterFirstMove = false;
            }
            SetPart(node.enableOnReach, true);
            if (node.nextWaypoint.Exists())
                TurnToNext(node, node.nextWaypoint);
        }
        // If there is a next node, TurnToNext has made waypointScriptBeforeChange the node just
        // reached, so its wait decides whether look and sound go on.
        ShowStop(isPassing: activated && waypointScriptBeforeChange is { waitHere: 0 });
        ReleaseRider();
    }

    private void TurnToNext(Waypoint reached, SceneObject next)
    {
        SetPart(reached.enableWhileMoving, false);
        waypointScriptBeforeChange = reached;
        lastStoppedPosition = Object.Position;
        previousWaypointPos = reached.Object.Position;
        Target(next);
        // Measured when it leaves.
        currentWaypointTotalDistance = 0;
    }

    /// <summary>
    /// Keeps node, index, script and speed factor in step; PlayDeparture and the reversal in
    /// Deactivate go by the index. A node without a Waypoint gets factor 1.
    /// </summary>
    private void Target(SceneObject node)
    {
        currentWaypoint = node;
        currentWaypointIndex = node.SiblingIndex;
        currentWaypointScript = node.Get<Waypoint>();
        currentWaypointSpeedMultiplier = currentWaypointScript?.speedMultiplier ?? 1;
    }

    /// <summary>A press only kills on the side towards which it moves.</summary>
    private void Strike(bool isImpact)
    {
        if (isImpact && audios.Length > 1)
        {
            // A press that strikes for minutes does not strike alike twice.
            audios[1].Pitch = 1 + StrikeRange * (2 * Random.Shared.NextSingle() - 1);
            audios[1].Play(hitSound);
        }
        if (!autoKillZoneEnabling)
            return;
        SetPart(killzone, !isImpact);
        SetPart(killzone2, isImpact);
    }

    private void OpenLift()
    {
        OpenButton();
        if (audios.Length > 0)
            audios[0].Play(moveSoundStop);
        if (audios.Length > 1)
            audios[1].Stop();
        Utils.instance?.RumbleSequence(0.3f, 50, 100, 0.5f, 0.2f, 0.5f, 0.2f);
    }

    private void MeasureLeg(Vector3 from)
    {
        if (currentWaypoint.Exists())
            currentWaypointTotalDistance = Vector3.Distance(from, currentWaypoint.Position);
    }
}
