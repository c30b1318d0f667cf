/*
 * Describes one level purely as data: a single static object, built once when the class is
 * initialised, with no logic of its own. Rooms are named by strings, as keys in From and after the
 * address of a hint in Help, so the compiler does not notice a misspelt or renamed one.
 */
namespace Velorn.Scenes.Level4;

internal static class Chapter4
{
    /// <summary>
    /// Each value in From is a whole set of equipment, not an addition to Start: Room3_Done repeats
    /// taser and jetpack to add the blowtorch, and Room5 lists neither. The last entry in Help is
    /// the one that names no room.
    /// </summary>
    public static readonly Level Level = new(GameScene.Level4, LevelKind.Chapter)
    {
        Chapter = 4,
        Start = Loadout.Taser | Loadout.JetPack,
        From =
        {
            ["Room3_Done"] = Loadout.Taser | Loadout.JetPack | Loadout.BlowTorch,
            // The jetpack was used to repair the generator.
            ["Room3d_2"] = Loadout.Taser | Loadout.BlowTorch,
            ["Room5"] = Loadout.BlowTorch | Loadout.SoulEffects,
        },
        Proves =
        [
            "chapter4Complete", "blowtorch", "useBlowTorch", "mirrorMaster", "freeLog", "freeCrows", "accessGenerator", "restartGenerator", "openGreatDoor", "whiteDoor",
        ],
        Help =
        [
            new("chapter-4-puzzle-hints#train", "Room1"), new("chapter-4-puzzle-hints#fair", "Room2"),
            new("chapter-4-puzzle-hints#torch", "Room3", "Room3_Done") { RoomMayDiffer = true }, new("chapter-4-puzzle-hints#mirrors1", "Room3b_AfterCutTrap", "Room3b_AfterCutTrap_Done") { RoomMayDiffer = true },
            new("chapter-4-puzzle-hints#mirrors2", "Room3b_Missing", "Room3b_Missing_Done") { RoomMayDiffer = true },
            new("chapter-4-puzzle-hints#aviary", "Room3c", "Room3c_Done"), new("chapter-4-puzzle-hints#planets", "Room3d"),
            new("chapter-4-puzzle-hints#battery", "Room3d_Done", "Room3d_1", "Room3d_2"),
            new("chapter-4-puzzle-hints#greatdoor", "Room4"), new("chapter-4-puzzle-hints#soul", "Room4_1", "Room4_1_Done"),
            new("chapter-4-puzzle-hints#white", "Room5"),
            new("chapter-4-puzzle-hints"),
        ],
        LogWords = ["PickUpLog1"],
        Bottom = -250,
        LastWords = ["ReachWhiteDoor2"],
        Reward = "whiteDoor",
        Next = GameScene.Level5,
    };
}
