namespace Velorn.Scenes.Level1;

/// <summary>The chapter's checkpoints, lessons and voices.</summary>
internal static class Story
{
    public static readonly string[] Voices =
    [
        "Dialog_0", "Dialog_00", "Dialog_01", "Dialog_02", "Dialog_03", "Dialog_04", "Dialog_05", "Dialog_06",
        "Dialog_08", "Dialog_09", "WellDone", "Thanks", "Arrival1", "Arrival2", "FirstHealthPackPickedUp1", "FirstHealthPackPickedUp2",
        "RespawnDialog_Level1_1_Part1", "RespawnDialog_Level1_1_Part2", "RespawnDialog_Level1_2_Part1",
        "RespawnDialog_Level1_3_Part1",
    ];

    /// <summary>In the order of play: all before the saved one are taken away when the level is loaded.</summary>
    public static SceneObject BuildCheckpoints(World world)
    {
        var checkpoints = new SceneObject(world, "Checkpoints");
        checkpoints.Group("Start", new(0, PlayerTemplate.Height / 2 + 0.05f, 1.8f));
        Checkpoint(checkpoints, "Room1", new(23, 0, 22), new(25.4f, 2, 23), 0);
        Checkpoint(checkpoints, "Room2", new(11.5f, 0, 42), new(13.5f, 2, 46), -60);
        Checkpoint(checkpoints, "Room3", new(-16.6f, 0.6f, 51.8f), new(-14.8f, 2.6f, 54.2f), -90);
        Checkpoint(checkpoints, "Room4", new(-1, 5.2f, 71), new(1, 7.2f, 74), 0);
        return checkpoints;
    }

    public static void BuildVolumes(SceneObject level)
    {
        level.Trigger("Objective1", "Objective", new(-3.4f, 0, 0), new(3.4f, 2, 3));
        level.Trigger("RemoveMoving", "Tutorial", new(3.9f, 0, 5.8f), new(5, 2, 8.2f));
    }

    private static void Checkpoint(SceneObject checkpoints, string name, Vector3 from, Vector3 to, float heading)
    {
        var checkpoint = checkpoints.Trigger(name, "Checkpoint", from, to);
        checkpoint.Add<CheckpointController>();
        checkpoint.Group("Spawn", default, heading);
    }
}
