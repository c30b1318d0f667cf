namespace Velorn.Game.Devices;

/// <summary>
/// A pressure plate. It goes down at once under a weight and, when that stays for a moment, tells what depends on it.
/// </summary>
public sealed partial class BlocSwitchScript : Component
{
    private const float SettleTime = 0.3f;

    public bool worksWithCubes = true;
    public bool worksWithPlayer;

    /// <summary>Of all that can be carried only the log is heavy enough.</summary>
    public bool logOnly;

    public bool canBeUsed = true;

    /// <summary>It acts at its first press only, and never tells that it rises.</summary>
    public bool onlyOnce;

    /// <summary>It does not rise again.</summary>
    public bool stayDownAfterOnce = true;

    /// <summary>A console that stands for another one lets the plates rise under the player.</summary>
    public SequenceSwitchController? m_associatedSequencer;

    /// <summary>What depends on it. Each of these looks at all its plates by itself.</summary>
    public SceneObject[] objectsToActivate = [];
    public Messenger? onDrop;
    public Messenger[] onDropElements = [];
    public EventList onDropEvent = new();
    public Messenger? onRemove;
    public Messenger[] onRemoveElements = [];
    public EventList onRemoveEvent = new();

    /// <summary>The plate is down.</summary>
    public bool activated;

    /// <summary>What lies on it; none when the player stands there.</summary>
    public BlocScript? currentDroppedBloc;

    /// <summary>Down, but not yet for long enough.</summary>
    public bool currentlyChecking;

    public bool m_hasBeenActivated;

    /// <summary>It takes no press for now.</summary>
    public bool unavailble;

    private BoxCollider? area;
    private bool eventsWereCalled;

    private static bool IsPlayer(Collider visitor) => visitor.Object.Tag == "Player";

    protected override void OnCreate() => area = Get<BoxCollider>();

    protected override void OnStart()
    {
        if (!activated)
            SetOffMaterials();
        // It is only awake while something waits.
        Enabled = pendingRemoveEvents;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (activated || currentlyChecking)
            return;
        var cube = other.Object.Get<BlocScript>();
        if (cube is { isPandora: true } && worksWithCubes && !worksWithPlayer)
            InGameUIManager.Instance.PlayDialog(["PandoraBoxDropOnBloc1", "PandoraBoxDropOnBloc2"], 0.1f, false, false, false, false, null);
        else if (CanBePressedBy(cube, other))
            Press(cube);
    }

    /// <summary>What was let go over it, or lay there while it could not be used, presses it now.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (!activated && canBeUsed && !unavailble && !currentlyChecking
            && other.Object.Get<BlocScript>() is var cube && CanBePressedBy(cube, other))
            Press(cube);
    }

    private bool CanBePressedBy(BlocScript? cube, Collider visitor)
    {
        if (!canBeUsed || unavailble)
            return false;
        if (cube == null)
            return worksWithPlayer && IsPlayer(visitor);
        return worksWithCubes && !cube.isPandora && cube.GetCurrentCanActivate() && IsRightWeight(cube);
    }

    private bool IsRightWeight(BlocScript cube) => logOnly == (cube.Object.Name == "Log");

    private void Press(BlocScript? cube)
    {
        currentDroppedBloc = cube;
        activated = currentlyChecking = true;
        eventsWereCalled = false;
        Move(PressSpeed, dropOn: true);
        cube?.RestOn(this);
        if (m_hasBeenActivated && onlyOnce)
            Settle();
        else
            CallLater(nameof(Settle), SettleTime);
    }

    /// <summary>The weight has stayed.</summary>
    public void Settle()
    {
        if (!Object.ActiveInHierarchy)
        {
            // Put away meanwhile: what still lies there when it comes back presses it anew.
            ForceUp(-100);
            SetOffMaterials();
            return;
        }
        // By now it lies still: here it comes back to.
        if (!(m_hasBeenActivated && onlyOnce) && currentDroppedBloc.Exists())
            currentDroppedBloc.RememberPlate(Object.Position);
        ActivateObjectsNow();
        m_hasBeenActivated = true;
        if (!onlyOnce || !stayDownAfterOnce)
            return;
        canBeUsed = false;
        OneTimeOnly();
    }

    protected override void OnTriggerExit(Collider other)
    {
        var cube = other.Object.Get<BlocScript>();
        if (cube != null)
            Leave(cube);
        else if (worksWithPlayer && IsPlayer(other) && m_associatedSequencer is { isPlaceHolder: true } && activated)
            Rise();
    }

    /// <summary>That cube no longer lies on it, wherever it went.</summary>
    internal void Leave(BlocScript cube)
    {
        if (currentDroppedBloc.Exists() && cube != currentDroppedBloc)
            return;
        if (unavailble)
        {
            // It stays down, and rises when it can be used again.
            currentDroppedBloc = worksWithPlayer ? cube : null;
            return;
        }
        if (stayDownAfterOnce || !activated)
            return;
        if (FindOther(cube) is { } other)
        {
            currentDroppedBloc = other;
            other.RestOn(this);
            return;
        }
        Rise();
    }

    /// <summary>Another weight that lies on it as well.</summary>
    private BlocScript? FindOther(BlocScript gone)
    {
        if (area is not { Enabled: true })
            return null;
        var found = new Collider[8];
        var count = World.Physics.BoxOverlaps(Object.ToWorld(area.Centre), area.Size * Object.WorldScale / 2, Object.Rotation, found, hitTriggers: false);
        return found.Take(count).Select(one => one.Object.Get<BlocScript>())
            .FirstOrDefault(cube => cube != null && cube != gone && CanBePressedBy(cube, cube.m_boxCollider!));
    }

    private void Rise()
    {
        CancelCalls(nameof(Settle));
        currentDroppedBloc = null;
        activated = currentlyChecking = false;
        Move(-PressSpeed, dropOn: false);
        if (!onlyOnce && eventsWereCalled)
            CallRemoveEvents();
    }

    public bool CurrentlyChecking() => currentlyChecking;
}
