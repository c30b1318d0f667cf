namespace Velorn.Game.Hud;

/// <summary>
/// The current task, for players who ask while no objective is active: the text "Task_Level1_Room5" from that checkpoint
/// on, or "Task" if there is none. These texts say where to go, not how.
/// </summary>
public sealed partial class InGameUIManager
{
    private const string TaskPrefix = "Task";
    private const float TitleTime = 5;

    private ObjectiveEntryController? placeTask;

    /// <summary>
    /// What became of a task since its checkpoint: its text and a word like "Done". From then on "Task_Level1_Room5_Done" is shown,
    /// or "Task_Done" if there is none, or the general one.
    /// </summary>
    private (string Task, string Stage)? taskStage;

    /// <summary>The task of which nothing is left, though the next checkpoint is still far. The general one is shown for it.</summary>
    private string? endedTask;

    /// <summary>The text key of what Tab shows: what the player was told to do last, or else the task of the place. Empty for none.</summary>
    public string CurrentTask => currentlyActiveObjectives.Count > 0 ? currentlyActiveObjectives[^1] : KeyOfPlaceTask();

    /// <summary>For places where the next checkpoint is far behind what the task asks for.</summary>
    public void MarkPlaceTask(bool isDone) => MarkPlaceTask(isDone ? "Done" : null);

    /// <param name="stage">The last word of the text's name, or null for the task as it was at the checkpoint.</param>
    public void MarkPlaceTask(string? stage)
    {
        taskStage = stage == null ? null : (TaskOfPlace(), stage);
        HidePlaceTask(instant: false);
    }

    public void EndPlaceTask()
    {
        endedTask = TaskOfPlace();
        HidePlaceTask(instant: false);
    }

    /// <summary>At the next checkpoint the new task replaces the old one, and what was told in an earlier room.</summary>
    public void UpdatePlaceTask()
    {
        if (endedTask != TaskOfPlace())
            endedTask = null;
        // Also when the last one was ticked just before, at the threshold.
        var isRead = HasAtLeastOneObjectiveVisible();
        if (World.Texts.Has(TaskOfPlace()))
        {
            foreach (var objective in currentlyActiveObjectives.ToArray())
                WithdrawObjective(objective);
            CheckMarkersToRemove();
        }
        if (placeTask is { currentlyDisplayed: true } reached && Utils.GetLoc(reached.assignedKey) != Utils.GetLoc(KeyOfPlaceTask()))
        {
            Tick(reached);
            isRead = true;
        }
        if (isRead)
            ShowPlaceTask(6);
        if (placeTask is { currentlyDisplayed: true })
            placeTask.SetLocalizedKey(KeyOfPlaceTask());
    }

    /// <summary>Whoever reads his task sees it done before the next one stands below it.</summary>
    private void Tick(ObjectiveEntryController line)
    {
        line.Object.Name = "ObjectiveEntry_ " + line.assignedKey;
        allDisplayedObjectiveEntries.Add(line);
        line.Accomplish(0);
        placeTask = null;
        CloseGaps();
    }

    /// <summary>For levels that begin without anybody saying what to do.</summary>
    public void ShowTaskAfterTitle() => CallLater(nameof(ShowPlaceTaskNow), TitleTime);

    public void ShowPlaceTaskNow() => ShowPlaceTask(10);

    /// <summary>Below what was just done, as long as that is still to be seen.</summary>
    /// <returns>Whether there is a task to show.</returns>
    private bool ShowPlaceTask(float duration)
    {
        if (Controls.Instance == null || currentlyActiveObjectives.Count > 0 || KeyOfPlaceTask() == "")
            return false;
        if (!placeTask.Exists())
        {
            placeTask = objectiveTemplate.Object.Copy(objectiveTemplate.Object.Parent).Get<ObjectiveEntryController>()!;
            placeTask.Object.Name = "Task of the place";
        }
        placeTask.SetLocalizedKey(KeyOfPlaceTask());
        SoftText.WriteOn(placeTask.text, placeTask.ground, whitePlace.Exists());
        if (!placeTask.currentlyDisplayed)
        {
            CloseGaps();
            placeTask.Object.LocalPosition = placeTask.Object.LocalPosition with { Y = placeTask.desiredYPosition };
        }
        placeTask.Show(0, duration, false);
        return true;
    }

    private string KeyOfPlaceTask()
    {
        var key = TaskOfPlace();
        if (key == endedTask)
            return TaskPrefix;
        if (taskStage is { } reached && reached.Task == key)
            key = World.Texts.Has($"{key}_{reached.Stage}") ? $"{key}_{reached.Stage}" : $"{TaskPrefix}_{reached.Stage}";
        // At the end of a chapter there may be nothing left to do.
        return World.Texts.Has(key) ? key : Session.IsChangingLevel ? "" : TaskPrefix;
    }

    /// <summary>At the end the save is already in the next chapter.</summary>
    private string TaskOfPlace() =>
        $"{TaskPrefix}_{World.Scenes.Active.Name}_{(Session.IsChangingLevel ? Journey.EndCheckpoint : Journey.Current?.Checkpoint)}";

    private void HidePlaceTask(bool instant)
    {
        if (placeTask is { currentlyDisplayed: true })
            placeTask.Hide(instant);
    }
}
