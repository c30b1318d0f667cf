namespace Velorn.Scenes.Level2;

internal static class Chapter2
{
    public static readonly Level Level = new(GameScene.Level2, LevelKind.Chapter)
    {
        Chapter = 2,
        Start = Loadout.Taser,
        From = { ["Room3"] = Loadout.Taser | Loadout.JetPack },
        Next = GameScene.Level3,
    };
}
