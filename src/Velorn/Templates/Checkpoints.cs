namespace Velorn.Templates;

/// <summary>
/// Checkpoints are built with their rooms, but are children of one object of the level. They must be in the order of play,
/// so build the rooms in that order: when a level is loaded, all checkpoints before the saved one are
/// removed.
/// </summary>
public static class Checkpoints
{
    public const string Root = "Checkpoints";

    /// <summary>Metres above a volume's floor.</summary>
    private const float HighestWaking = 1.5f;

    /// <summary>Where the player starts the chapter.</summary>
    public static SceneObject Start(this SceneObject room, Vector3 at, float heading = 0) =>
        Stand(room, "Start", at + new Vector3(0, PlayerTemplate.Height / 2 + 0.05f, 0), heading);

    /// <summary>A volume that saves. The player respawns in its middle on the floor, facing along the heading.</summary>
    public static CheckpointController Checkpoint(this SceneObject room, string name, Vector3 from, Vector3 to, float heading = 0, bool isTold = true)
    {
        var checkpoint = Stand(room, name, (from + to) / 2, 0);
        (checkpoint.Tag, checkpoint.Layer) = ("Checkpoint", Layers.IgnoreRaycast);
        checkpoint.Add<BoxCollider>(volume => (volume.Size, volume.IsTrigger) = (Vector3.Abs(to - from), true));
        // In a high volume no higher than in a usual one: from there the floor below is found.
        checkpoint.Group("Spawn", new(0, MathF.Min(0, HighestWaking - MathF.Abs(to.Y - from.Y) / 2), 0), heading);
        // The volume is disabled when it is passed, so the sound is on its parent.
        var sound = checkpoint.Parent!.Get<AudioSource>() ?? checkpoint.Parent.Add<AudioSource>(source =>
            source.Clip = AudioClip.Load("Sounds/Devices/Checkpoint.ogg"));
        var behind = Behind(checkpoint.Parent);
        return checkpoint.Add<CheckpointController>(made =>
        {
            made.isTold = isTold;
            made.onTold.Add(sound, nameof(AudioSource.Play));
            if (behind.Count > 0)
                made.onSpawn.Add(behind, nameof(RoomsBehind.Restore), behind.Count);
        });
    }

    /// <summary>The player comes back there instead of in its middle.</summary>
    /// <param name="at">In the room's axes.</param>
    public static void WakesAt(this CheckpointController checkpoint, SceneObject room, Vector3 at) =>
        checkpoint.Object.FindChild("Spawn")!.Position = room.ToWorld(at);

    /// <summary>
    /// A checkpoint that only exists after a puzzle was solved, so that a death does not reset the puzzle. Before it, define with
    /// <see cref="LeftBehind"/> what was solved.
    /// </summary>
    public static CheckpointController CheckpointOnce(this SceneObject room, EventList solved, string name, Vector3 from, Vector3 to, float heading = 0)
    {
        var checkpoint = room.Checkpoint(name, from, to, heading);
        checkpoint.Object.SetActive(false);
        // Whoever comes back later and solves it again is not sent back here.
        var isSolved = false;
        solved.Listen(() =>
        {
            if (!isSolved && checkpoint.Exists())
                checkpoint.Object.SetActive(true);
            isSolved = true;
        });
        return checkpoint;
    }

    /// <summary>
    /// Whoever has come so far has earned these: he has them with the checkpoint, although what tells of them may come later, and he
    /// may leave before it does.
    /// </summary>
    public static CheckpointController Proves(this CheckpointController checkpoint, params string[] achievements)
    {
        foreach (var here in (ReadOnlySpan<EventList>)[checkpoint.onSave, checkpoint.onSpawn])
        {
            here.Listen(() =>
            {
                foreach (var id in achievements)
                    AchievementsController.Instance.Unlock(id);
            });
        }
        return checkpoint;
    }

    /// <summary>
    /// Events for players who start at a later checkpoint: here, opened doors are opened again, and taken things
    /// removed.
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
