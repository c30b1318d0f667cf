namespace Velorn.Scenes.Level1;

internal static class Chapter1
{
    public static readonly Level Level = new(GameScene.Level1, LevelKind.Chapter)
    {
        Chapter = 1,
        BeginsStory = true,
        From = { ["Room6_1"] = Loadout.Taser },
        Proves = ["chapter1Complete", "taser"],
        Help =
        [
            new("chapter-1-puzzle-hints#keypad", "Start"), new("chapter-1-puzzle-hints#slice", "Room3", "Room3_1"), new("chapter-1-puzzle-hints#box", "Room5"),
            new("chapter-1-puzzle-hints#boxes", "Room5_1", "Room5_2") { RoomMayDiffer = true }, new("chapter-1-puzzle-hints#clocks", "Room6", "Room6_1", "Room6_Open"),
            new("chapter-1-puzzle-hints#dangeroom", "Room7", "Room7_1"),
            new("chapter-1-puzzle-hints#arch", "Room7_Arch"), new("chapter-1-puzzle-hints#sweep", "Room7_2"),
            new("chapter-1-puzzle-hints#goleft", "Room8"), new("chapter-1-puzzle-hints"),
        ],
        Next = GameScene.Level2,
    };
}
