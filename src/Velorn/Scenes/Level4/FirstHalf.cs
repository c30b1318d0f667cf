namespace Velorn.Scenes.Level4;

/// <summary>The first half of the chapter, from the waiting room to the mirrors.</summary>
internal static class FirstHalf
{
    /// <summary>How high the attic lies over the fair.</summary>
    private const float Above = 28;

    /// <param name="end">Where the second half begins.</param>
    public static void Build(SceneObject level, Exit end)
    {
        var way = WaitingRoom.Build(level);
        var arrival = level.Group("Arrival", new(60, PlayerTemplate.Height / 2 + 0.05f, 0));
        Train.Build(level, way, arrival);
        var night = Fair.Build(level, arrival, Above);
        // Checkpoints must be created in the order of play, so the hall is built after the attic.
        var below = level.Group("Below the hatch");
        Attic.Build(level, arrival.Position with { Y = Above } + new Vector3(0, 0, Fair.Middle), below, night);
        HallOfMirrors.Build(level, end, below);
    }
}
