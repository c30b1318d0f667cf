namespace Velorn.Game.Devices;

/// <summary>A surface that moves what stands on it: a conveyor belt or a bridge of light.</summary>
public sealed class MovePlayer : Component
{
    private readonly List<SceneObject> activeObjects = [];
    private readonly List<ReactToAdditionalForces> activeReactors = [];

    /// <summary>Metres a second.</summary>
    public Vector3 moveSpeed;

    /// <summary>It moves along z instead of x.</summary>
    public bool useZ;

    /// <summary>The carryable things on it.</summary>
    internal List<SceneObject> Load => activeObjects;

    /// <summary>Called by carryable things when they start or stop touching it.</summary>
    public void OnObjectEntered(SceneObject? _enteredObject)
    {
        if (_enteredObject.Exists() && !activeObjects.Contains(_enteredObject))
            activeObjects.Add(_enteredObject);
    }

    public void OnObjectExited(SceneObject _exitedObject) => activeObjects.Remove(_exitedObject);

    public void OnReactorEntered(ReactToAdditionalForces _newReactor)
    {
        if (!activeReactors.Contains(_newReactor))
            activeReactors.Add(_newReactor);
    }

    public void OnReactorExited(ReactToAdditionalForces _lostReactor) => activeReactors.Remove(_lostReactor);

    /// <summary>Updates the speed of the things on it, and wakes those at rest.</summary>
    public void UpdateSpeedOfActiveObjects(bool _forceUpdate)
    {
        activeObjects.RemoveAll(one => !one.Exists());
        activeReactors.RemoveAll(one => !one.Exists());
        foreach (var one in activeObjects)
        {
            if (one.Get<BlocScript>() is { } cube && cube.currentAdditionalForceObject == Object)
                cube.currentAdditionalForce = moveSpeed;
            if (_forceUpdate)
                one.Get<RigidBody>()?.Wake();
        }
        if (!_forceUpdate)
            return;
        foreach (var reactor in activeReactors)
            reactor.rb?.Wake();
    }

    protected override void OnContactEnter(Contact contact)
    {
        if (ReactorOf(contact) is { } reactor)
            OnReactorEntered(reactor);
    }

    protected override void OnContactExit(Contact contact)
    {
        if (ReactorOf(contact) is { } reactor)
            OnReactorExited(reactor);
    }

    protected override void OnFixedStep()
    {
        if (moveSpeed == Vector3.Zero)
            return;
        foreach (var reactor in activeReactors)
        {
            if (reactor.Exists())
                reactor.AddExternalForce(moveSpeed);
        }
    }

    private static ReactToAdditionalForces? ReactorOf(Contact contact) =>
        contact.Other.Object.Name.Contains("Physics") ? contact.Object.Get<ReactToAdditionalForces>() : null;
}
