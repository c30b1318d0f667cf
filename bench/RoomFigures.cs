namespace Velorn.Bench;

/// <summary>The times that are taken in the chapters' rooms.</summary>
internal static class RoomFigures
{
    /// <param name="tours">Whether to go round the later chapters' rooms as a player sees them.</param>
    /// <param name="fixedParts">Whether to take what a frame costs before a single pixel.</param>
    /// <param name="withFirst">Whether chapter 1 is not measured elsewhere.</param>
    public static void Take(bool tours, bool fixedParts, bool withFirst)
    {
        using var drawn = new DrawnWorld();
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        foreach (var (scene, rooms) in LevelFigures.Chapters)
        {
            if (scene == GameScene.Level1 && !(withFirst && fixedParts))
                continue;
            drawn.World.Scenes.Load(scene);
            // The fixed parts have their own frames to settle.
            drawn.Settle(fixedParts ? 10 : 60);
            if (fixedParts)
                drawn.WhileSmall(() => FixedFigures.Take(drawn, scene, rooms));
            if (tours && scene != GameScene.Level1)
                LevelFigures.Tour(drawn, scene.ToString(), rooms);
        }
    }
}
