namespace Velorn.Scenes.TreeEnding;

/// <summary>One of the last chapter's two endings.</summary>
internal static class LastMorning
{
    public static readonly Level Level = new(GameScene.TreeEnding, LevelKind.Chapter)
    {
        Chapter = 5,
        Start = Loadout.BlowTorch,
        Floor = FootStepController.FloorType.ROCKS,
        Help = [new("chapter-5-puzzle-hints#left")],
        EndsGame = true,
    };
}
