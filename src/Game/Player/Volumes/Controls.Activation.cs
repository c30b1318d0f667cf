namespace Velorn.Game.Player;

/// <summary>What a volume does to many objects at once, with a delay if it asks for one; <see cref="LongLists"/> works through them.</summary>
public sealed partial class Controls
{
    private readonly LongLists longLists;

    public void EnableObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) =>
        longLists.Enable(objects, _useDelay ? _generalDelay : 0);

    public void DestroyObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) =>
        longLists.Destroy(objects, _useDelay ? _generalDelay : 0);

    public void ActivateObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay,
        TriggerScript? triggerScript, SceneObject? collidedObject) =>
        longLists.Activate(objects, _useDelay ? _generalDelay : 0, _useDelay, collidedObject);

    public bool HasAsyncLevelOperationRunning() => longLists.AreUnderWay || skippingCutsceneRoutine is { IsDone: false };

    public void StopAllDelayedTriggerRoutines() => longLists.Stop();
}
