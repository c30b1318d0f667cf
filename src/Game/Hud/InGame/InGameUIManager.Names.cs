namespace Velorn.Game.Hud;

/// <summary>What others ask of the HUD, and an object beside it does.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The text key of what Tab shows: what the player was told to do last, or else the task of the place. Empty for none.</summary>
    public string CurrentTask => tasks.Current ?? placeTask.Key;

    public bool HasActiveObjective(string key) => tasks.IsActive(key);
    public bool HasAtLeastOneObjectiveVisible() => tasks.IsAnyVisible;

    public void DisplayObjective(string objectiveKey, bool accomplished, bool accomplishAllPrevious, string keyToAccomplish,
        float newObjectiveDurationOverride, bool cancelAllPrevious, string keyToCancel) =>
        tasks.Tell(objectiveKey, accomplished, keyToAccomplish, cancelAllPrevious, keyToCancel);

    public void AccomplishObjectiveEntry(string key, float delay, bool removeFromListNow) => tasks.Accomplish(key, delay, removeFromListNow);
    public void CancelObjectiveEntry(string key, float delay, bool showToPlayer) => tasks.Cancel(key, delay);
    public void ShowAllObjectiveEntries(float delay, float duration) => tasks.ShowAll(delay, duration);
    public void ForceHideObjective(bool instant) => tasks.Hide(instant);
    public void UpdateObjectivesLanguage() => tasks.RefreshTexts();
    public void CreateMarkerFor(ObjectiveController objective, ObjectiveMarkerObject place) => taskMarkers.Add(objective, place);
    public void RemoveMarkerFor(ObjectiveController objective) => taskMarkers.Remove(objective);
    public void DestroyAllObjectiveMarkers() => taskMarkers.RemoveAll();
}
