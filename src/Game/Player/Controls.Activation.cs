namespace Velorn.Game.Player;

/// <summary>The long lists of objects that a trigger record switches, destroys and activates over several frames.</summary>
public sealed partial class Controls
{
    internal readonly List<Routine> destroyAsyncRoutines = [];
    internal readonly List<Routine> enableAsyncRoutines = [];
    internal readonly List<Routine> activateAsyncRoutines = [];
    internal int asyncDestroyOpRunning;
    internal int asyncEnableOpRunning;
    internal int asyncActivateOpRunning;

    internal ScieScript? scieToActivateScript;
    internal PorteScript? porteToActivateScript;
    internal Laser_H_Controller? laserToActivateScript;
    internal SceneObject? platformToActivate;
    internal SceneObject? kineToActivate;

    public void EnableObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) { }

    public void DestroyObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) { }

    public void ActivateObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay,
        TriggerScript? triggerScript, SceneObject? collidedObject) { }

    public bool HasAsyncLevelOperationRunning() => false;

    public void StopAllDelayedTriggerRoutines() { }
}
