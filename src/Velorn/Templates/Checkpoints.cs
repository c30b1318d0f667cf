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
        return checkpoint.Add<CheckpointController>(made => made.onSave.Add(sound, nameof(AudioSource.Play)));
    }

    private static SceneObject Stand(SceneObject room, string name, Vector3 at, float heading)
    {
        var root = room.World.FindAny(Root) ?? new SceneObject(room.World, Root);
        var place = new SceneObject(name, root);
        place.SetPose(room.ToWorld(at), room.Rotation * Angles.FromEuler(0, heading, 0));
        return place;
    }
}
