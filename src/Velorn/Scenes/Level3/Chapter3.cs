namespace Velorn.Scenes.Level3;

internal static class Chapter3
{
    public static readonly Level Level = new(GameScene.Level3, LevelKind.Chapter)
    {
        Chapter = 3,
        Start = Loadout.Taser | Loadout.JetPack,
        Proves = ["chapter3Complete"],
        Help = [new("chapter-3-puzzle-hints", RoomMayDiffer: true)],
        // The train leaves.
        Outlook = 3.2f,
        Next = GameScene.Level4,
    };
}
