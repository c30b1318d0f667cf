namespace Velorn.Templates;

/// <summary>Places that notice the player. They are found by their tag and name; one looks and shoots through them.</summary>
public static class Volumes
{
    public static SceneObject Trigger(this SceneObject parent, string name, string tag, Vector3 from, Vector3 to)
    {
        var volume = new SceneObject(name, parent) { LocalPosition = (from + to) / 2, Tag = tag, Layer = Layers.IgnoreRaycast };
        volume.Add<BoxCollider>(collider => (collider.Size, collider.IsTrigger) = (Vector3.Abs(to - from), true));
        return volume;
    }

    /// <summary>Changes the sound of steps while the player is inside.</summary>
    public static void Floor(this SceneObject parent, FootStepController.FloorType type, Vector3 from, Vector3 to) =>
        parent.Trigger($"Floor {type}", "FloorType", from, to).Add<FloorTypeController>(floor => floor.m_floorType = type);

    /// <summary>The bottom of an abyss. Below an object named "KillZones" the player falls on out of sight.</summary>
    public static SceneObject Abyss(SceneObject killZones, Vector3 from, Vector3 to) => killZones.Trigger("KillZone", "Untagged", from, to);

    /// <summary>Lines that nobody has come to say yet are not said any more once this has happened.</summary>
    public static void Silences(this EventList done, params string[] lines) =>
        done.Listen(() => InGameUIManager.Instance.CancelPlayRequestForDialogs(lines));

    /// <summary>Says lines when the player comes there for the first time. A line is written among the texts, under its name.</summary>
    public static DialogController Says(this SceneObject parent, Vector3 from, Vector3 to, params string[] lines) =>
        parent.Trigger("Says " + lines[0], "DialogTrigger", from, to).Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (lines, true));
}
