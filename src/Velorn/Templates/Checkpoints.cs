namespace Velorn.Templates;

/// <summary>
/// Checkpoints are written in the rooms they belong to, but all hang under one object of the level. They stand there
/// in the order of play, so rooms are built in that order: all before the saved one are taken away when the level is
/// loaded.
/// </summary>
public static class Checkpoints
{
    public const string Root = "Checkpoints";

    /// <summary>Where the player stands when the chapter begins.</summary>
    public static SceneObject Start(this SceneObject room, Vector3 at, float heading = 0) =>
        Stand(room, "Start", at + new Vector3(0, PlayerTemplate.Height / 2 + 0.05f, 0), heading);

    /// <summary>
    /// Saves when the player passes; he comes back at the middle of its foot, looking along the heading.
    /// </summary>
    public static CheckpointController Checkpoint(this SceneObject room, string name, Vector3 from, Vector3 to, float heading = 0)
    {
        var checkpoint = Stand(room, name, (from + to) / 2, 0);
        (checkpoint.Tag, checkpoint.Layer) = ("Checkpoint", Layers.IgnoreRaycast);
        checkpoint.Add<BoxCollider>(volume => (volume.Size, volume.IsTrigger) = (Vector3.Abs(to - from), true));
        checkpoint.Group("Spawn", default, heading);
        // It is switched off as it is passed, so its sound comes from above it.
        var sound = checkpoint.Parent!.Get<AudioSource>() ?? checkpoint.Parent.Add<AudioSource>(source =>
            source.Clip = AudioClip.Load("Sounds/Devices/Checkpoint.ogg"));
        var behind = Behind(checkpoint.Parent);
        return checkpoint.Add<CheckpointController>(made =>
        {
            made.onSave.Add(sound, nameof(AudioSource.Play));
            if (behind.Count > 0)
                made.onSpawn.Add(behind, nameof(RoomsBehind.Restore), behind.Count);
        });
    }

    /// <summary>
    /// One that is there only once something is solved: a death after it does not undo that. What was solved is written
    /// down before it, with <see cref="LeftBehind"/>.
    /// </summary>
    public static CheckpointController CheckpointOnce(this SceneObject room, EventList solved, string name, Vector3 from, Vector3 to, float heading = 0)
    {
        var checkpoint = room.Checkpoint(name, from, to, heading);
        checkpoint.Object.SetActive(false);
        solved.Add(checkpoint.Object, nameof(SceneObject.SetActive), true);
        return checkpoint;
    }

    /// <summary>
    /// What happens here for whoever starts at a later checkpoint: the doors he went through stand open, and what he
    /// took is gone.
    /// <code>room.LeftBehind().Add(door, nameof(PorteScript.Open));</code>
    /// </summary>
    public static EventList LeftBehind(this SceneObject room) => Behind(RootOf(room)).Add();

    private static RoomsBehind Behind(SceneObject root) => root.Get<RoomsBehind>() ?? root.Add<RoomsBehind>();

    private static SceneObject RootOf(SceneObject room) => room.World.FindAny(Root) ?? new SceneObject(room.World, Root);

    private static SceneObject Stand(SceneObject room, string name, Vector3 at, float heading)
    {
        var place = new SceneObject(name, RootOf(room));
        place.SetPose(room.ToWorld(at), room.Rotation * Angles.FromEuler(0, heading, 0));
        return place;
    }
}
