namespace Velorn.Scenes.Bonus;

/// <summary>What waits behind an ending. Nothing is to be solved there, and the story's save stays as it is.</summary>
internal static class Gallery
{
    public static readonly Level Level = new(GameScene.Bonus, LevelKind.Bonus)
    {
        Floor = FootStepController.FloorType.WOOD,
        Help = [new("velorn-tide-bonus")],
    };
}
