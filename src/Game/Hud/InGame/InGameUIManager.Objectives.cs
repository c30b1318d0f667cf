namespace Velorn.Game.Hud;

/// <summary>The list of objectives. An objective stays active until it is accomplished; its line is only shown for a while.</summary>
public sealed partial class InGameUIManager
{
    private const float FinishDelay = 0.5f;

    /// <summary>The distance between two lines.</summary>
    private const float LineHeight = 58;

    /// <summary>Its first line below the safe area's edge; higher while a console's page fills the screen's middle.</summary>
    internal const float ListPlace = -30, ListOverPage = 14;

    /// <summary>Copied for each objective.</summary>
    public ObjectiveEntryController objectiveTemplate = null!;

    private readonly List<ObjectiveEntryController> allDisplayedObjectiveEntries = [];

    /// <summary>The active objectives. The last one is the current task.</summary>
    private readonly List<string> currentlyActiveObjectives = [];

    public bool HasActiveObjective(string key) => currentlyActiveObjectives.Contains(key);

    public bool HasAtLeastOneObjectiveVisible() => allDisplayedObjectiveEntries.Exists(line => line.Object.ActiveInHierarchy);

    /// <summary>Shows an objective. All others are marked as done, except those to cancel.</summary>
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
            // Shown at once, it would slide over the line above.
            if (accomplished && !line.currentlyDisplayed)
                line.Object.LocalPosition = line.Object.LocalPosition with { Y = line.desiredYPosition };
            line.Show(accomplished ? 0 : 1.2f, accomplished ? 2.2f : 6, false);
            if (accomplished)
                AccomplishObjectiveEntry(objectiveKey, FinishDelay, true);
        }
        CheckMarkersToRemove();
    }

    /// <summary>Marks an objective as done.</summary>
    public void AccomplishObjectiveEntry(string key, float delay, bool removeFromListNow)
    {
        LineOf(key)?.Accomplish(delay);
        if (removeFromListNow)
            currentlyActiveObjectives.Remove(key);
    }

    /// <summary>Marks an objective as cancelled.</summary>
    public void CancelObjectiveEntry(string key, float delay, bool showToPlayer)
    {
        LineOf(key)?.Cancel(delay);
        currentlyActiveObjectives.Remove(key);
    }

    /// <summary>Takes an objective off the list unmarked, as it is not done yet but another takes its place for now.</summary>
    public void WithdrawObjective(string key)
    {
        currentlyActiveObjectives.Remove(key);
        if (LineOf(key) is not { } line)
            return;
        allDisplayedObjectiveEntries.Remove(line);
        line.Object.Destroy();
        CloseGaps();
    }

    /// <summary>Shows all lines, one after the other.</summary>
    public void ShowAllObjectiveEntries(float delay, float duration)
    {
        foreach (var (i, line) in allDisplayedObjectiveEntries.Index())
            line.Show(delay + 0.15f * i, duration, false);
    }

    /// <summary>Shows or hides the lines of active objectives.</summary>
    public void ShowCurrentObjective(bool newState)
    {
        objectivesShouldRemainAfterStats = false;
        if (newState)
        {
            foreach (var line in allDisplayedObjectiveEntries)
                line.ShowWhole(10);
            var isNews = IsTaskNews;
            if (ShowPlaceTask(10))
            {
                placeTask!.ShowWhole(10);
                // At a level's start he looks around first.
                objectivesShouldRemainAfterStats = isNews;
            }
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

    /// <summary>Called after the language was changed.</summary>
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
        // It starts at the line above and slides down.
        made.Object.LocalPosition = made.Object.LocalPosition with { Y = -LineHeight * Math.Max(0, allDisplayedObjectiveEntries.Count - 1) };
        allDisplayedObjectiveEntries.Add(made);
        return made;
    }

    private void StepObjectives()
    {
        objectiveTemplate.Object.Parent!.LocalPosition = new Vector3(0, PlayerControl.Instance is { IsInMiniGame: true } ? ListOverPage : ListPlace, 0);
        foreach (var line in allDisplayedObjectiveEntries)
            line.Step();
        StepTaskNews();
        placeTask?.Step();
        if (allDisplayedObjectiveEntries.RemoveAll(Leaves) > 0)
            CloseGaps();

        static bool Leaves(ObjectiveEntryController line)
        {
            if (!line.IsDone || line.Object.Active)
                return false;
            line.Object.Destroy();
            return true;
        }
    }

    private void CloseGaps()
    {
        foreach (var (i, line) in allDisplayedObjectiveEntries.Index())
            line.desiredYPosition = -LineHeight * i;
        placeTask?.desiredYPosition = -LineHeight * allDisplayedObjectiveEntries.Count;
    }

    /// <summary>Removes all objectives.</summary>
    private void ResetObjectives()
    {
        foreach (var line in allDisplayedObjectiveEntries)
            line.Object.Destroy();
        allDisplayedObjectiveEntries.Clear();
        currentlyActiveObjectives.Clear();
        placeTask?.Object.Destroy();
        (placeTask, taskStage, taskNewsIn) = (null, null, AfterStart);
        // Whoever comes back from another scene has it before him again.
        if (endedTask?.StartsWith(TaskOfScene, StringComparison.Ordinal) == false)
            endedTask = null;
        DestroyAllObjectiveMarkers();
    }
}
