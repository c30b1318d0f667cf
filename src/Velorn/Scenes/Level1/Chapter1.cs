namespace Velorn.Scenes.Level1;

internal static class Chapter1
{
    public static readonly Level Level = new(GameScene.Level1, LevelKind.Chapter)
    {
        Chapter = 1,
        BeginsStory = true,
        // The taser stands in the cabinet that "Room6" lies in.
        From = { ["Room7"] = Loadout.Taser },
        Next = GameScene.Level2,
    };
}
