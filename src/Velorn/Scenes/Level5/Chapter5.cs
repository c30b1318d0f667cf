namespace Velorn.Scenes.Level5;

internal static class Chapter5
{
    public static readonly Level Level = new(GameScene.Level5, LevelKind.Chapter)
    {
        Chapter = 5,
        Start = Loadout.BlowTorch | Loadout.SoulEffects,
        From = { ["Room2"] = Loadout.BlowTorch },
        BeginsInWhite = true,
        Floor = FootStepController.FloorType.WOOD,
        Greeting = ["OpenWhiteDoor1", "OpenWhiteDoor2", "OpenWhiteDoor3"],
        EndsGame = true,
    };
}
