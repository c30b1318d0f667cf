namespace Velorn.Bench;

/// <summary>The times that are taken in the chapters' rooms. Each chapter is loaded once for all of them.</summary>
internal static class RoomFigures
{
    /// <param name="tours">Whether to go round the later chapters' rooms as a player sees them.</param>
    /// <param name="fixedParts">Whether to take what a frame costs before a single pixel.</param>
    public static void Take(bool tours, bool fixedParts)
    {
        using var drawn = new DrawnWorld();
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        foreach (var (scene, rooms) in LevelFigures.Chapters)
        {
            drawn.World.Scenes.Load(scene);
            drawn.Settle(60);
            if (fixedParts)
                drawn.WhileSmall(() => FixedFigures.Take(drawn, scene, rooms));
            if (tours && scene != GameScene.Level1)
                LevelFigures.Tour(drawn, scene.ToString(), rooms);
        }
    }
}
