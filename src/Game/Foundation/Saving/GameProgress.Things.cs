namespace Velorn.Game.Foundation;

/// <summary>What the save keeps for each thing that is found, done or seen once. The thing's name is part of the key.</summary>
public static partial class GameProgress
{
    public static readonly Saved<int> Recordings = Saved.Count("RecordingsPickedUp");
    public static readonly Saved<int> Colours = Saved.Count("ColorPacksPickedUp");
    public static readonly Saved<int> BoxesKicked = Saved.Count("Boxes_Kicked");
    public static readonly Saved<int> BoxesDestroyed = Saved.Count("Boxes_Destroyed");

    /// <summary>Where the box was dropped in the loop ending.</summary>
    public static readonly SavedPoint LastBox = new("PandoraLoopEndingDroppedPosition");

    /// <summary>The last chapter's stage as the player left it: its lawn, a sign for each tile, the flower, the desks that stand, and the doors that are open.</summary>
    public static readonly Saved<string> StageLawn = Saved.Text("Stage_Lawn");
    public static readonly SavedPoint StageFlower = new("Stage_Flower");
    public static readonly Saved<bool> HasLogDesk = Saved.Switch("Stage_LogDesk");
    public static readonly Saved<bool> HasBoxDesk = Saved.Switch("Stage_BoxDesk");
    public static readonly Saved<bool> IsSmallDoorOpen = Saved.Switch("Stage_SmallDoor");
    public static readonly Saved<bool> IsTallDoorOpen = Saved.Switch("Stage_TallDoor");

    /// <summary>Where the last run with the box began, along its way.</summary>
    public static readonly SavedPoint RunStart = new("Run_Start");

    public static Saved<bool> HasAchieved(string achievement) => Saved.Switch(achievement);

    /// <param name="firstLine">The recording's first line, by which it is known.</param>
    public static Saved<bool> HasRecording(string firstLine) => Saved.Switch(firstLine + "_PickedUp");

    /// <summary>It was counted for the achievement. The key's typo stays, for old saves.</summary>
    public static Saved<bool> IsRecordingCounted(string thing) => Saved.Switch(thing + "AchivementRegsitred");

    public static Saved<bool> HasGift(string thing) => Saved.Switch(thing + "PickedUp");

    public static Saved<bool> HasColour(string colour) => Saved.Switch("ColorPack_" + colour);

    public static Saved<bool> IsColourCounted(string colour) => Saved.Switch(colour + "_AchReg");

    /// <param name="place">A level's number, or "Menu".</param>
    public static Saved<int> ColoursFrom(string place) => Saved.Count("CPF_Ch_" + place);

    public static Saved<bool> IsBoxKicked(string box) => Saved.Switch($"CbBox_{box}_Kicked");

    public static Saved<bool> IsBoxDestroyed(string box) => Saved.Switch($"CbBox_{box}_Destr");

    public static Saved<bool> IsBonusRoomDone(int level, int room) => Saved.Switch($"BonusRoomState_{level}_{room}");

    public static Saved<int> BonusRoomsIn(int level) => Saved.Count("BonusRoomsCplt_" + level);

    public static Saved<bool> HasSeenCinematic(int? level, string cinematic) => Saved.Switch($"Level_{level}_OneTimeOnlyKinematic_{cinematic}_Played");

    public static Saved<bool> HasSeenCard(int card) => Saved.Switch("Tut_" + card);

    /// <summary>A condition that trigger volumes wait for, under a name that the level chose.</summary>
    public static Saved<bool> Condition(string name) => Saved.Switch(name);
}
