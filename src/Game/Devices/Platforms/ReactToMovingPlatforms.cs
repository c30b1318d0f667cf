/*
 * Spreads a platform through a stack of loose things, upwards from the one that touches it.
 * Triggers and contacts lead to EnterMovingPlatform, which stores the platform and passes it to
 * the riders in childReactors; RemoveFromCurrentPlatform takes it away along the same links.
 * Contacts between riders go through OnReactorAdded and OnReactorRemoved, which keep the two lists
 * of who supports whom. A rider in direct contact needs no support from below, so its parents are
 * dropped.
 */
namespace Velorn.Game.Devices;

/// <summary>
/// Tracks which platform a loose thing is riding, directly or on top of other things. Things that
/// land on each other come to rest at once.
/// </summary>
public sealed partial class ReactToMovingPlatforms : Component
{
    /// <summary>
    /// Riders that support this one; childReactors holds those it supports. Move takes a rider out
    /// of one list before it joins the other.
    /// </summary>
    private readonly List<ReactToMovingPlatforms> parentReactors = [];
    private readonly List<ReactToMovingPlatforms> childReactors = [];
    private MovingPlatformController? activeMovingPlatform;
    private bool directContact;

    public RigidBody? attachedRB;

    public bool AtLeastOneParentReactorOnPlatform() => parentReactors.Exists(below => below.activeMovingPlatform != null);

    protected override void OnEnable()
    {
        attachedRB ??= Get<RigidBody>();
        RemoveFromCurrentPlatform();
    }

    protected override void OnDisable() => RemoveFromCurrentPlatform();

    public void EnterMovingPlatform(MovingPlatformController? _newPlatformEntered, bool _directContact)
    {
        if (!_newPlatformEntered.Exists())
            return;
        // Compared before the assignment, because afterwards it would be true every time and
        // nothing would be passed up. A known platform still updates directContact and can drop
        // the parents.
        var isKnown = activeMovingPlatform == _newPlatformEntered;
        activeMovingPlatform = _newPlatformEntered;
        directContact = _directContact;
        if (directContact)
            ClearAllParentReactors();
        // Things may touch each other in a circle.
        if (isKnown)
            return;
        foreach (var above in childReactors.ToArray())
            above.EnterMovingPlatform(_newPlatformEntered, false);
    }

    public void RemoveFromCurrentPlatform()
    {
        directContact = false;
        if (activeMovingPlatform == null)
            return;
        // Cleared before the loop so that a circle ends: when the call comes back here, the check
        // above returns at once.
        activeMovingPlatform = null;
        foreach (var above in childReactors.ToArray())
        {
            above.parentReactors.Remove(this);
            above.RemoveFromCurrentPlatform();
        }
    }

    public void OnReactorAdded(ReactToMovingPlatforms _reactorAdded, bool _addedReactorIsParent)
    {
        if (_addedReactorIsParent && !directContact)
        {
            Move(_reactorAdded, childReactors, parentReactors);
            if (_reactorAdded.activeMovingPlatform != null)
                EnterMovingPlatform(_reactorAdded.activeMovingPlatform, false);
            else
                activeMovingPlatform = null;
        }
        else
        {
            // The rider above gets no platform here; it takes it when its own OnReactorAdded names
            // this one as its parent.
            parentReactors.Remove(_reactorAdded);
            if (!_reactorAdded.directContact)
                Move(_reactorAdded, parentReactors, childReactors);
        }
        Rest(attachedRB);
        Rest(_reactorAdded.attachedRB);
    }

    public void OnReactorRemoved(ReactToMovingPlatforms _reactorRemoved, bool _removedReactorIsParent)
    {
        childReactors.Remove(_reactorRemoved);
        // A plank on two boxes keeps its platform when one box goes, as long as the other still
        // rides one.
        if (parentReactors.Remove(_reactorRemoved) && !directContact && !AtLeastOneParentReactorOnPlatform())
            RemoveFromCurrentPlatform();
    }

    public void ClearAllParentReactors() => Clear(parentReactors, areParents: true);

    protected override void OnTriggerEnter(Collider other) => EnterMovingPlatform(PlatformOf(other), true);

    protected override void OnTriggerExit(Collider other)
    {
        if (activeMovingPlatform != null && PlatformOf(other) == activeMovingPlatform)
            RemoveFromCurrentPlatform();
    }

    protected override void OnContactEnter(Contact contact)
    {
        if (RiderOf(contact) is { } other)
        {
            // If box A touches the platform and B lands on it, B sees A as below and takes its
            // platform, while A, in direct contact, files B as a child. With neither on a
            // platform, each takes the other as below.
            var isBelow = !directContact && (other.directContact || activeMovingPlatform == null
                || other.activeMovingPlatform != null && other.activeMovingPlatform != activeMovingPlatform);
            OnReactorAdded(other, isBelow);
        }
        EnterMovingPlatform(contact.Object.Get<MovingPlatformProxy>()?.movingPlatform, true);
    }

    protected override void OnContactExit(Contact contact)
    {
        if (RiderOf(contact) is { } other)
            OnReactorRemoved(other, parentReactors.Contains(other));
        if (directContact && contact.Object.Get<MovingPlatformProxy>() is { } part && part.movingPlatform == activeMovingPlatform)
            RemoveFromCurrentPlatform();
    }

    private static MovingPlatformController? PlatformOf(Collider volume) => volume.Object.Parent?.Get<MovingPlatformController>();

    private static ReactToMovingPlatforms? RiderOf(Contact contact) =>
        contact.Object.Tag is "Destructible" or "Bloc" ? contact.Object.Get<ReactToMovingPlatforms>() : null;

    private static void Move(ReactToMovingPlatforms rider, List<ReactToMovingPlatforms> from, List<ReactToMovingPlatforms> to)
    {
        from.Remove(rider);
        if (!to.Contains(rider))
            to.Add(rider);
    }

    private void Clear(List<ReactToMovingPlatforms> riders, bool areParents)
    {
        // Copied and emptied first, so that calls the riders make in return find no links in this
        // list.
        var told = riders.ToArray();
        riders.Clear();
        foreach (var rider in told)
            rider.OnReactorRemoved(this, !areParents);
    }

    private static void Rest(RigidBody? body)
    {
        if (!body.Exists() || body.IsKinematic)
            return;
        body.Velocity = body.AngularVelocity = Vector3.Zero;
        body.ResetInertia();
    }
}
