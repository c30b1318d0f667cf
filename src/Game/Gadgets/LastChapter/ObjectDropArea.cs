namespace Velorn.Game.Gadgets;

/// <summary>
/// The place for the log or the Pandora box. Barriers rise around the player who brings it, and once it is put down it
/// turns into a desk.
/// </summary>
public sealed class ObjectDropArea : Component, IAwaitsThing
{
    private const float BarrierTime = 0.2f;

    /// <summary>Seconds for coming to rest, for sliding to the middle, and before it changes.</summary>
    private const float RestTime = 0.5f, SlideTime = 0.3f, ChangeDelay = 1;

    /// <summary>Until the box comes, once the log was put down: he sees the desk grow, and hears a first line about it.</summary>
    private const float BoxDelay = 5;

    private const float PlayerRoom = 1;

    /// <summary>It lies here and was refused already.</summary>
    private SceneObject? refused;

    public bool requiresLog;
    public bool requiresPandora;

    /// <summary>Starts some time after the log was brought.</summary>
    public KineScript? pandoraAppearKine;

    public SceneObject[] activateOnPlayerEnterWithObject = [];
    public SceneObject[] activateOnDroppedObject = [];

    /// <summary>The marks that showed the place.</summary>
    public SceneObject[] deactivateOnDroppedObject = [];

    /// <summary>The other thing was put down here, which belongs elsewhere; and it was taken away again.</summary>
    public EventList onWrongObject = new(), onWrongObjectTaken = new();

    /// <summary>Its child "Colliders" blocks the way.</summary>
    public SceneObject? barriers;

    /// <summary>The thing was placed for good.</summary>
    public bool alreadyDone;
    public bool hasRequiredObject;
    public bool barriersDeployed;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == "Player")
        {
            if (alreadyDone || PlayerBelongings.Instance is not { } belongings
                || !(requiresPandora && belongings.HasPandoraBox || requiresLog && belongings.HasLog))
                return;
            SetAll(activateOnPlayerEnterWithObject, true);
            if (activateOnPlayerEnterWithObject.Length > 0)
                DeployBarriers();
        }
        else
        {
            Deliver(other);
        }
    }

    /// <summary>Also detects what was dropped inside the volume.</summary>
    protected override void OnTriggerStay(Collider other) => Deliver(other);

    private void Deliver(Collider other)
    {
        if (alreadyDone || PlayerBelongings.Instance is not { } belongings)
            return;
        if (belongings.HoldsCube)
        {
            EndRefusal();
            return;
        }
        if (!IsAwaited(other.Object))
        {
            Refuse(other.Object);
            return;
        }
        alreadyDone = hasRequiredObject = true;
        SetAll(activateOnPlayerEnterWithObject, true);
        SetAll(activateOnDroppedObject, true);
        SetAll(deactivateOnDroppedObject, false);
        foreach (var one in activateOnDroppedObject)
            one.Send("Activate");
        if (other.Object.Get<BecomesDesk>() is { } thing)
        {
            thing.Get<BlocScript>()?.SetCanBeUsed(false);
            InGameUIManager.Instance.HideInteractionSign(hasSound: true);
            thing.SetPreventMountCollider(true);
            thing.CallLater(nameof(thing.TransformToButton), ChangeDelay);
        }
        StartRoutine(SlideToMiddle(other.Object));
        if (other.Object.Get<BlocScript>() is { isLog: true })
            CallLater(nameof(PandoraBoxAppearLevel5), BoxDelay);
        DeployBarriers();
    }

    /// <summary>The volume stands on the floor.</summary>
    Vector3 IAwaitsThing.Middle => Object.ToWorld(Get<BoxCollider>() is { } area ? area.Centre - new Vector3(0, area.Size.Y / 2, 0) : default);

    Vector3 IAwaitsThing.Side => Object.Forward;

    bool IAwaitsThing.Awaits(BlocScript thing) => !alreadyDone && IsAwaited(thing.Object);

    private void Refuse(SceneObject thing)
    {
        if (refused == thing || thing.Get<BlocScript>() is not ({ isLog: true } or { isPandora: true }))
            return;
        refused = thing;
        onWrongObject.Fire();
    }

    private void EndRefusal()
    {
        if (refused == null)
            return;
        refused = null;
        onWrongObjectTaken.Fire();
    }

    private IEnumerator<Wait> SlideToMiddle(SceneObject thing)
    {
        yield return Wait.Seconds(RestTime);
        // Not while the player stands there: the desk would grow into him.
        if (!thing.Exists() || Controls.Instance?.Object.Position is { } player && Vector3.Distance(player, Object.Position with { Y = player.Y }) < PlayerRoom)
            yield break;
        thing.Get<RigidBody>()?.IsKinematic = true;
        var middle = Object.Position with { Y = thing.Position.Y };
        thing.TweenPosition(thing.Parent?.ToLocal(middle) ?? middle, SlideTime).InGameTime();
    }

    private bool IsAwaited(SceneObject thing) =>
        thing.Get<BlocScript>() is { } carried && (requiresLog && carried.isLog || requiresPandora && carried.isPandora);

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object == refused)
            EndRefusal();
        if (alreadyDone || other.Object.Tag != "Player")
            return;
        SetAll(activateOnPlayerEnterWithObject, false);
        if (activateOnPlayerEnterWithObject.Length > 0)
            LowerBarriers();
    }

    private static void SetAll(SceneObject[] objects, bool state)
    {
        foreach (var one in objects)
            one.SetActive(state);
    }

    public void DeployBarriers()
    {
        if (!barriers.Exists() || barriersDeployed)
            return;
        barriersDeployed = true;
        CancelCalls(nameof(DeactivateBarriers));
        CallLater(nameof(ActivateBarrierColliders), BarrierTime);
        SetSolid(false);
        barriers.SetActive(true);
        if (barriers.Get<ScaleTween>() is { } rise)
            rise.PlayForward();
        else
            barriers.TweenScale(Vector3.One, BarrierTime);
    }

    private void LowerBarriers()
    {
        if (!barriers.Exists() || !barriersDeployed)
            return;
        barriersDeployed = false;
        CancelCalls(nameof(ActivateBarrierColliders));
        SetSolid(false);
        barriers.Get<ScaleTween>()?.PlayBackward();
        CallLater(nameof(DeactivateBarriers), BarrierTime);
    }

    private void SetSolid(bool state) => barriers?.FindChild("Colliders")?.SetActive(state);

    internal void ActivateBarrierColliders() => SetSolid(true);

    internal void DeactivateBarriers() => barriers?.SetActive(false);

    internal void PandoraBoxAppearLevel5()
    {
        if (!pandoraAppearKine.Exists())
            return;
        pandoraAppearKine.Play();
        pandoraAppearKine = null;
    }
}
