namespace Velorn.Templates;

/// <summary>
/// Tasks for the player. The key is the text's; something activates the task: a switch, a shot, a trigger record, or the
/// player himself where <see cref="StartAt"/> says.
/// </summary>
public static class Objectives
{
    public static ObjectiveController Objective(this SceneObject parent, string key, Action<ObjectiveController>? setup = null) =>
        new SceneObject("Objective " + key, parent) { Tag = "Objective" }.Add<ObjectiveController>(made =>
        {
            made.objective = key;
            setup?.Invoke(made);
        });

    /// <summary>Begins when the player comes there.</summary>
    public static ObjectiveController StartAt(this ObjectiveController objective, Vector3 from, Vector3 to)
    {
        var place = objective.Object;
        place.LocalPosition = (from + to) / 2;
        place.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (Vector3.Abs(to - from), true));
        return objective;
    }

    /// <summary>The HUD points there, and whoever comes there has done it.</summary>
    /// <param name="text">The key of a word beside the mark.</param>
    public static ObjectiveController LeadTo(this ObjectiveController objective, Vector3 at, float size = 3, string text = "")
    {
        // Beside the objective, not below it: that is switched off once it has begun.
        var place = new SceneObject("Mark of " + objective.objective, objective.Object.Parent, active: false) { LocalPosition = at, Tag = "ObjectiveMarker" };
        place.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(size), true));
        objective.markerObj = place.Add<ObjectiveMarkerObject>(mark => (mark.objectiveController, mark._key) = (objective, text));
        return objective;
    }
}
