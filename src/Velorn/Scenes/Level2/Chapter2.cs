/*
 * Describes chapter 2 as data: equipment, lines, hints for its places and the scene that follows.
 */
namespace Velorn.Scenes.Level2;

internal static class Chapter2
{
    /// <summary>
    /// The five keys of Greeting are those Assembly speaks, in the same order; a renamed line must
    /// change in both. From Room2_2 on the jet pack joins the taser. The last Help entry names no
    /// place, unlike those before it.
    /// </summary>
    public static readonly Level Level = new(GameScene.Level2, LevelKind.Chapter)
    {
        Chapter = 2,
        Start = Loadout.Taser,
        From = { ["Room2_2"] = Loadout.Taser | Loadout.JetPack },
        Greeting = ["WhatsThisPlace1", "WhatsThisPlace2", "WhatsThisPlace3", "WhatsThisPlace4", "WhatsThisPlace5"],
        // "Everything here keeps the same time": the belts and presses do.
        WordsOnlyAt = { [3] = ["Room1_1", "Room1_2"] },
        Proves = ["chapter2Complete", "jetpack"],
        Help =
        [
            new("chapter-2-puzzle-hints#belts", "Room1_1", "Room1_1_2"), new("chapter-2-puzzle-hints#presses", "Room1_2"),
            new("chapter-2-puzzle-hints#carriage", "NewRoom1", "NewRoom1_1"), new("chapter-2-puzzle-hints#regulator", "NewRoom2"),
            new("chapter-2-puzzle-hints#current", "NewRoom2_1"),
            new("chapter-2-puzzle-hints#bridge", "Room2", "Room2_1"), new("chapter-2-puzzle-hints#draughts", "Room3", "Room3_1", "Room3_2"),
            new("chapter-2-puzzle-hints#lamp", "Room4"), new("chapter-2-puzzle-hints#bigroom", "Room4_2"), new("chapter-2-puzzle-hints"),
        ],
        Next = GameScene.Level3,
    };
}
