namespace Velorn.Game.Hud;

/// <summary>The list of objectives. A key stays active until it is ticked off; its line comes and goes.</summary>
public sealed partial class InGameUIManager
{
    private const float FinishDelay = 0.5f;

    /// <summary>Units from one line down to the next.</summary>
    private const float LineHeight = 58;

    /// <summary>The line that every objective gets a copy of.</summary>
    public ObjectiveEntryController objectiveTemplate = null!;

    private readonly List<ObjectiveEntryController> allDisplayedObjectiveEntries = [];

    /// <summary>What is to be done, the present task last.</summary>
    private readonly List<string> currentlyActiveObjectives = [];

    public bool HasActiveObjective(string key) => currentlyActiveObjectives.Contains(key);

    public string GetCurrentObjective() => currentlyActiveObjectives[^1];

    public bool HasAtLeastOneObjectiveVisible() => allDisplayedObjectiveEntries.Exists(line => line.Object.ActiveInHierarchy);

    /// <summary>
    /// Shows an objective. All others are done with that, except the one to cancel, or those that are all called off.
    /// </summary>
    public void DisplayObjective(string objectiveKey, bool accomplished, bool accomplishAllPrevious, string keyToAccomplish,
        float newObjectiveDurationOverride, bool cancelAllPrevious, string keyToCancel)
    {
        objectivesShouldRemainAfterStats = true;
        HidePlaceTask(instant: true);
        ShowAllObjectiveEntries(0, 10);
        AccomplishObjectiveEntry(keyToAccomplish, FinishDelay, true);
        foreach (var key in currentlyActiveObjectives.Where(key => key != objectiveKey).ToArray())
        {
            if (cancelAllPrevious || key == keyToCancel)
                CancelObjectiveEntry(key, FinishDelay, true);
            else
                AccomplishObjectiveEntry(key, FinishDelay, true);
            currentlyActiveObjectives.Remove(key);
        }
        if (objectiveKey.Length > 0)
        {
            var line = AddOrGetExistingObjectiveEntry(objectiveKey);
            line.Show(accomplished ? 0 : 1.2f, accomplished ? 2.2f : 6, false);
            if (accomplished)
                AccomplishObjectiveEntry(objectiveKey, FinishDelay, true);
        }
        CheckMarkersToRemove();
    }

    /// <summary>Ticks a line off.</summary>
    public void AccomplishObjectiveEntry(string key, float delay, bool removeFromListNow)
    {
        LineOf(key)?.Accomplish(delay);
        if (removeFromListNow)
            currentlyActiveObjectives.Remove(key);
    }

    /// <summary>Crosses a line out.</summary>
    public void CancelObjectiveEntry(string key, float delay, bool showToPlayer)
    {
        LineOf(key)?.Cancel(delay);
        currentlyActiveObjectives.Remove(key);
    }

    /// <summary>One after the other.</summary>
    public void ShowAllObjectiveEntries(float delay, float duration)
    {
        foreach (var (i, line) in allDisplayedObjectiveEntries.Index())
            line.Show(delay + 0.15f * i, duration, false);
    }

    /// <summary>Brings the lines that are still open onto the screen, or takes them away.</summary>
    public void ShowCurrentObjective(bool newState)
    {
        objectivesShouldRemainAfterStats = false;
        if (newState)
        {
            ShowAllObjectiveEntries(0, 10);
            ShowPlaceTask(10);
        }
        else
        {
            ForceHideObjective(false);
        }
    }

    public void ForceHideObjective(bool instant)
    {
        foreach (var line in allDisplayedObjectiveEntries)
            line.Hide(instant);
        HidePlaceTask(instant);
    }

    /// <summary>After another language was chosen.</summary>
    public void UpdateObjectivesLanguage()
    {
        foreach (var line in allDisplayedObjectiveEntries)
            line.RefreshText();
        placeTask?.RefreshText();
    }

    private ObjectiveEntryController? LineOf(string key) =>
        allDisplayedObjectiveEntries.Find(line => line.assignedKey == key && !line.accomplished && !line.cancelled);

    private ObjectiveEntryController AddOrGetExistingObjectiveEntry(string key)
    {
        if (!HasActiveObjective(key))
            currentlyActiveObjectives.Add(key);
        if (LineOf(key) is { } known)
            return known;
        var made = objectiveTemplate.Object.Copy(objectiveTemplate.Object.Parent).Get<ObjectiveEntryController>()!;
        made.Object.Name = "ObjectiveEntry_ " + key;
        made.SetLocalizedKey(key);
        made.desiredYPosition = -LineHeight * allDisplayedObjectiveEntries.Count;
        // It glides in from the line above.
        made.Object.LocalPosition = made.Object.LocalPosition with { Y = -LineHeight * Math.Max(0, allDisplayedObjectiveEntries.Count - 1) };
        allDisplayedObjectiveEntries.Add(made);
        return made;
    }

    private void StepObjectives()
    {
        foreach (var line in allDisplayedObjectiveEntries)
            line.Step();
        placeTask?.Step();
        if (allDisplayedObjectiveEntries.RemoveAll(Leaves) == 0)
            return;
        foreach (var (i, line) in allDisplayedObjectiveEntries.Index())
            line.desiredYPosition = -LineHeight * i;

        static bool Leaves(ObjectiveEntryController line)
        {
            if (!line.IsDone || line.Object.Active)
                return false;
            line.Object.Destroy();
            return true;
        }
    }

    /// <summary>No objective is left, and nothing of them shows.</summary>
    private void ResetObjectives()
    {
        foreach (var line in allDisplayedObjectiveEntries)
            line.Object.Destroy();
        allDisplayedObjectiveEntries.Clear();
        currentlyActiveObjectives.Clear();
        placeTask?.Object.Destroy();
        placeTask = null;
        DestroyAllObjectiveMarkers();
    }
}
