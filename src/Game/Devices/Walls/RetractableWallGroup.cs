/*
 * Drives a list of walls as one, either all together or one after the other. Deploy and Retract
 * stop the running sequence and start MoveWalls, which sets the group's state and passes the order
 * on to each wall. On an inactive object they jump to the end position instead. In an animated
 * move the event fires at the start, without waiting for the walls.
 */
namespace Velorn.Game.Devices;

/// <summary>Walls that move together or one after the other. A sequence takes as long as a single wall.</summary>
public sealed partial class RetractableWallGroup : KineEventTarget
{
    private bool firstStart = true;
    private Routine? m_currentRoutine;

    public bool deployedAtStart = true;
    public bool m_isGroupDeployed = true;
    public bool oneByOne;

    /// <summary>If false, the walls can only retract.</summary>
    public bool allowedToDeploy = true;

    /// <summary>In the order in which they come out.</summary>
    public List<RetractableWallController> walls = [];

    public EventList onRetract = new();
    public EventList onDeploy = new();

    protected override void OnStart()
    {
        if (!deployedAtStart && firstStart)
            RetractInstant();
        firstStart = false;
    }

    public override void Activate()
    {
        if (m_isGroupDeployed)
            Retract();
        else
            Deploy();
        ReportToKine();
    }

    public void Deploy()
    {
        if (!allowedToDeploy)
            return;
        // Walls that the old sequence has not reached stay as they are. The new one goes through
        // the whole row again, and a wall already in the wanted state reports a duration of 0, so
        // it holds up nothing.
        StopRoutine(m_currentRoutine);
        if (!Object.ActiveInHierarchy)
        {
            DeployInstant();
            return;
        }
        m_currentRoutine = StartRoutine(MoveWalls(true));
        onDeploy.Fire();
    }

    public void Retract()
    {
        StopRoutine(m_currentRoutine);
        if (!Object.ActiveInHierarchy)
        {
            RetractInstant();
            return;
        }
        m_currentRoutine = StartRoutine(MoveWalls(false));
        onRetract.Fire();
    }

    public void RequestRetract()
    {
        if (m_isGroupDeployed)
            Retract();
    }

    public void DeployInstant()
    {
        if (!allowedToDeploy)
            return;
        foreach (var wall in Present)
            wall.DeployInstant();
        m_isGroupDeployed = true;
        onDeploy.Fire();
    }

    public void RetractInstant()
    {
        foreach (var wall in Present)
            wall.RetractInstant();
        m_isGroupDeployed = false;
        onRetract.Fire();
    }

    private IEnumerable<RetractableWallController> Present => walls.Where(wall => wall.Exists());

    private IEnumerator<Wait> MoveWalls(bool isOut)
    {
        m_isGroupDeployed = isOut;
        var row = Present.ToArray();
        // The last wall to come out goes in first.
        if (oneByOne && !isOut)
            Array.Reverse(row);
        foreach (var wall in row)
        {
            // With 4 walls, a 2-second clip and a speedMultiplier of 1, each wall runs at speed 4
            // and reports 2 / 4 - 0.1 = 0.4 seconds until the next may start.
            float duration, speed = oneByOne ? walls.Count : 1;
            if (isOut)
                wall.Deploy(out duration, speed);
            else
                wall.Retract(out duration, speed);
            if (oneByOne)
                yield return Wait.Seconds(duration);
        }
    }
}
