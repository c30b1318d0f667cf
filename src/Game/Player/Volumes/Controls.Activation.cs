/*
 * Hands a volume's object lists to longLists, which enables, destroys or activates them, and
 * reports whether such work or the skipping of a cinematic is still under way.
 */
namespace Velorn.Game.Player;

/// <summary>Switches many objects of a volume at once, after an optional delay; see <see cref="LongLists"/>.</summary>
public sealed partial class Controls
{
    /// <summary>
    /// Without _useDelay the wait is 0, whatever _generalDelay holds.
    /// </summary>
    public void EnableObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) =>
        longLists.Enable(objects, _useDelay ? _generalDelay : 0);

    public void DestroyObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay) =>
        longLists.Destroy(objects, _useDelay ? _generalDelay : 0);

    public void ActivateObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay,
        TriggerScript? triggerScript, SceneObject? collidedObject) =>
        longLists.Activate(objects, _useDelay ? _generalDelay : 0, _useDelay, collidedObject);

    public bool HasAsyncLevelOperationRunning() => longLists.AreUnderWay || cinematics.Skipping is { IsDone: false };
}
