namespace Velorn.Scenes.Bonus;

/// <summary>The bonus level, unlocked by an ending. It has no puzzles and does not change the story's save.</summary>
internal static class Gallery
{
    public static readonly Level Level = new(GameScene.Bonus, LevelKind.Bonus)
    {
        Floor = FootStepController.FloorType.WOOD,
        Help = [new("velorn-tide-bonus")],
    };
}
