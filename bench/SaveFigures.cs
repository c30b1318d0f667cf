namespace Velorn.Bench;

/// <summary>What a checkpoint costs: a burst of keys, and one frame in which the whole file is written.</summary>
internal static class SaveFigures
{
    /// <summary>More than a finished game holds.</summary>
    private const int Keys = 2000;

    public static void Take()
    {
        using var world = new World();
        GameContent.AddTo(world);
        new SceneObject("Save").Add<VelornSave>();
        world.Advance(1 / 60f);
        for (var i = 0; i < Keys; i++)
            VelornSave.SaveKey("Level_1_Something_" + i, i, true);

        Figures.Print("save, ten keys", Figures.Milliseconds(Checkpoint), "ms", "under 0.1 ms");
        Figures.Print("save, write the file", Figures.Milliseconds(() => Write(world), runs: 50), "ms", "under a frame, 16 ms");
        Figures.Print("save, read the file", Figures.Milliseconds(VelornSave.Load), "ms", "under a frame, 16 ms");
    }

    private static void Checkpoint()
    {
        for (var i = 0; i < 10; i++)
            VelornSave.SaveKey("Checkpoint_" + i, i, true);
        // Ends the routines that the next keys replaced.
        World.Current.Advance(0);
    }

    private static void Write(World world)
    {
        VelornSave.SaveKey("Checkpoint_0", 1, true);
        world.TellQuit();
    }
}
