namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class TriggerScript
{
    public void AddToActivate(SceneObject[]? objects) => Log.Info($"Added {AddTo(ref objectsToActivate, objects)} objects to Activate list");

    public void RemoveFromActivate(SceneObject[]? objects) =>
        Log.Info($"Removed {RemoveFrom(ref objectsToActivate, objects, all: false)} objects from Activate list");

    public void AddToEnable(SceneObject[]? objects)
    {
        var added = AddTo(ref objectsToEnableOnly, objects);
        var names = string.Join(", ", (objects ?? []).Where(one => one.Exists()).Select(one => one.Name));
        Log.Info($"Added {added} objects to Enable list of {Object.Name}: {names}");
    }

    public void RemoveFromEnable(SceneObject[]? objects) =>
        Log.Info($"Removed {RemoveFrom(ref objectsToEnableOnly, objects, all: true)} objects from To Enable list");

    public void AddToDestroyed(SceneObject[]? objects) => Log.Info($"Added {AddTo(ref objectsToDestroy, objects)} objects to Destroy list");

    public void RemoveFromToDestroy(SceneObject[]? objects) =>
        Log.Info($"Removed {RemoveFrom(ref objectsToDestroy, objects, all: true)} objects from To Destroy list");

    /// <summary>Sets this record's condition, which other records may wait for.</summary>
    public void SetSavedConditionState(bool newState)
    {
        if (useSavedCondition && savedConditionName.Length > 0)
            GameProgress.Condition(savedConditionName).Value = newState;
    }

    public void SetAnySavedConditionStateToTrue(string savedStateName)
    {
        if (!string.IsNullOrEmpty(savedStateName))
            GameProgress.Condition(savedStateName).Value = true;
    }

    private static int AddTo(ref SceneObject[] list, SceneObject[]? objects)
    {
        var known = list;
        var added = (objects ?? []).Where(one => one.Exists() && !known.Contains(one)).Distinct().ToArray();
        if (added.Length > 0)
            list = [.. list, .. added];
        return added.Length;
    }

    /// <param name="all">Removes all entries of an object, not only the first.</param>
    private static int RemoveFrom(ref SceneObject[] list, SceneObject[]? objects, bool all)
    {
        var left = list.ToList();
        foreach (var one in objects ?? [])
        {
            if (all)
                left.RemoveAll(entry => entry == one);
            else
                left.Remove(one);
        }
        var removed = list.Length - left.Count;
        if (removed > 0)
            list = [.. left];
        return removed;
    }

    public bool CanBeReactivated() => canBeReactivated;
    public int GetActivationCount() => activationsCount;
    public void SetHasBeenActivated(bool state) => alreadyActivated = state;
    public void DestroyNow() => Object.Destroy();
}
