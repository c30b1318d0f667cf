namespace Velorn.Scenes.Level2;

internal static class Chapter2
{
    public static readonly Level Level = new(GameScene.Level2, LevelKind.Chapter)
    {
        Chapter = 2,
        Start = Loadout.Taser,
        From = { ["Room3"] = Loadout.Taser | Loadout.JetPack },
        Greeting = ["WhatsThisPlace1", "WhatsThisPlace2", "WhatsThisPlace3", "WhatsThisPlace4", "WhatsThisPlace5"],
        Next = GameScene.Level3,
    };
}
