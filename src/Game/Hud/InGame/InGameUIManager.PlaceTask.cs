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

    /// <summary>The task that was done since its checkpoint. From then on "Task_Level1_Room5_Done" is shown, or the general one.</summary>
    private string? doneTask;

    /// <summary>For places where the next checkpoint is far behind what the task asks for.</summary>
    public void MarkPlaceTask(bool isDone)
    {
        doneTask = isDone ? TaskOfPlace() : null;
        HidePlaceTask(instant: false);
    }

    /// <summary>A task that is still shown at the next checkpoint is replaced by the new one.</summary>
    public void UpdatePlaceTask()
    {
        if (placeTask is { currentlyDisplayed: true })
            placeTask.SetLocalizedKey(KeyOfPlaceTask());
    }

    /// <summary>For event levels, where nobody says what to do.</summary>
    public void ShowTaskAfterTitle() => CallLater(nameof(ShowPlaceTaskNow), TitleTime);

    internal void ShowPlaceTaskNow() => ShowPlaceTask(10);

    private void ShowPlaceTask(float duration)
    {
        if (Controls.Instance == null || currentlyActiveObjectives.Count > 0 || HasAtLeastOneObjectiveVisible())
            return;
        if (!placeTask.Exists())
        {
            placeTask = objectiveTemplate.Object.Copy(objectiveTemplate.Object.Parent).Get<ObjectiveEntryController>()!;
            placeTask.Object.Name = "Task of the place";
        }
        placeTask.SetLocalizedKey(KeyOfPlaceTask());
        placeTask.Show(0, duration, false);
    }

    private string KeyOfPlaceTask()
    {
        var key = TaskOfPlace();
        if (key == doneTask)
            key += "_Done";
        return World.Texts.Has(key) ? key : TaskPrefix;
    }

    private string TaskOfPlace() => $"{TaskPrefix}_{World.Scenes.Active.Name}_{Controls.Instance?.Journey.Checkpoint}";

    private void HidePlaceTask(bool instant)
    {
        if (placeTask is { currentlyDisplayed: true })
            placeTask.Hide(instant);
    }
}
