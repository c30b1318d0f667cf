namespace Velorn.Templates;

/// <summary>
/// Objectives for the player. The key is the text's. Something must activate them: a switch, a shot, a trigger record, or
/// the player himself with <see cref="StartAt"/>.
/// </summary>
public static class Objectives
{
    public static ObjectiveController Objective(this SceneObject parent, string key, Action<ObjectiveController>? setup = null) =>
        new SceneObject("Objective " + key, parent) { Tag = "Objective" }.Add<ObjectiveController>(made =>
        {
            made.objective = key;
            setup?.Invoke(made);
        });

    /// <summary>Activated when the player comes there.</summary>
    public static ObjectiveController StartAt(this ObjectiveController objective, Vector3 from, Vector3 to)
    {
        var place = objective.Object;
        place.LocalPosition = (from + to) / 2;
        place.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (Vector3.Abs(to - from), true));
        return objective;
    }

    /// <summary>Adds a marker in the HUD. Reaching it accomplishes the objective.</summary>
    /// <param name="text">The key of a word beside the mark.</param>
    public static ObjectiveController LeadTo(this ObjectiveController objective, Vector3 at, float size = 3, string text = "")
    {
        // Not a child of the objective, which is deactivated once it was shown.
        var place = new SceneObject("Mark of " + objective.objective, objective.Object.Parent, active: false) { LocalPosition = at, Tag = "ObjectiveMarker" };
        place.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(size), true));
        objective.markerObj = place.Add<ObjectiveMarkerObject>(mark => (mark.objectiveController, mark._key) = (objective, text));
        return objective;
    }

    /// <summary>
    /// Whoever comes to the closed exit has reached it, and learns from the task that something is missing. The task with
    /// "_Done" at its end tells what, and "Task_Open" that the way is free.
    /// </summary>
    /// <param name="checkpoints">Those with this task. A later room's task stays, for whoever comes back.</param>
    public static void TellWhatIsMissing(this SceneObject room, PorteScript exit, Vector3 from, Vector3 to, params string[] checkpoints)
    {
        var hasArrived = false;
        room.Reached("Far side", from, to).Listen(() =>
        {
            hasArrived = true;
            Tell();
        });
        exit.m_onOpen.Listen(Tell);
        exit.m_onClose.Listen(Tell);

        void Tell()
        {
            if (hasArrived && checkpoints.Contains(GameProgress.Checkpoint.Value))
                PlaceTask.Instance.Mark(exit.open ? "Open" : "Done");
        }
    }

    /// <summary>With this, the task of that checkpoint is done. A later room's task stays, for whoever comes back.</summary>
    /// <param name="stage">The end of the next text's name. Null for the first one: there is the same to do again.</param>
    public static void FinishesTask(this EventList happening, string checkpoint, string? stage = "Done") => happening.Listen(() =>
    {
        if (GameProgress.Checkpoint.Value != checkpoint)
            return;
        if (stage == null)
            PlaceTask.Instance.Mark(null);
        else
            PlaceTask.Instance.Finish(stage);
    });

    /// <summary>From then on, the task of that checkpoint has other words. Nothing is ticked: it is still to be done.</summary>
    public static void RewordsTask(this EventList happening, string checkpoint, string stage) => happening.Listen(() =>
    {
        if (GameProgress.Checkpoint.Value == checkpoint)
            PlaceTask.Instance.Mark(stage);
    });

    /// <summary>From then on, all that is left of that checkpoint's task is an open door.</summary>
    public static void OpensWay(this EventList happening, string checkpoint) => happening.FinishesTask(checkpoint, "Open");

    /// <summary>A volume whose event fires each time the player comes there.</summary>
    public static EventList Reached(this SceneObject room, string name, Vector3 from, Vector3 to)
    {
        var place = room.Trigger(name, "Trigger", from, to).Add<TriggerScript>();
        place.keepActivated = true;
        return place.onEnter;
    }
}
