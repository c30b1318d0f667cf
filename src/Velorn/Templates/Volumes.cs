namespace Velorn.Templates;

/// <summary>Invisible volumes that detect the player. They are found by tag and name; views and shots pass through.</summary>
public static class Volumes
{
    public static SceneObject Trigger(this SceneObject parent, string name, string tag, Vector3 from, Vector3 to)
    {
        var volume = new SceneObject(name, parent) { LocalPosition = (from + to) / 2, Tag = tag, Layer = Layers.IgnoreRaycast };
        volume.Add<BoxCollider>(collider => (collider.Size, collider.IsTrigger) = (Vector3.Abs(to - from), true));
        return volume;
    }

    /// <summary>A ball, for what is round: a box's corners would reach beyond it.</summary>
    public static SceneObject RoundTrigger(this SceneObject parent, string name, string tag, Vector3 middle, float radius)
    {
        var volume = new SceneObject(name, parent) { LocalPosition = middle, Tag = tag, Layer = Layers.IgnoreRaycast };
        volume.Add<SphereCollider>(collider => (collider.Radius, collider.IsTrigger) = (radius, true));
        return volume;
    }

    /// <summary>Changes the sound of steps inside.</summary>
    public static void Floor(this SceneObject parent, FootStepController.FloorType type, Vector3 from, Vector3 to) =>
        parent.Trigger($"Floor {type}", "FloorType", from, to).Add<FloorTypeController>(floor => floor.m_floorType = type);

    /// <summary>The bottom of an abyss. Below an object named "KillZones", the player keeps falling out of sight.</summary>
    public static SceneObject Abyss(SceneObject killZones, Vector3 from, Vector3 to) => killZones.Trigger("KillZone", "Untagged", from, to);

    /// <summary>Lines that are pointless from then on, because what they speak of is done.</summary>
    public static void Silences(this EventList done, params string[] lines) =>
        done.Listen(() => DialogController.Silence(lines));

    /// <summary>Plays dialog lines when the player enters for the first time. Lines are text keys.</summary>
    public static DialogController Says(this SceneObject parent, Vector3 from, Vector3 to, params string[] lines) =>
        parent.Trigger("Says " + lines[0], "DialogTrigger", from, to).Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (lines, true));
}
