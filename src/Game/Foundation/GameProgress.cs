namespace Velorn.Game.Foundation;

/// <summary>
/// What the save knows of the player's way through the game. Upgrades, lessons and things found once write keys of
/// their own, with the thing's name in them.
/// </summary>
public static class GameProgress
{
    // Where the story goes on.
    public static readonly Saved<int> Level = Saved.Count("Current_Level");
    public static readonly Saved<string> Checkpoint = Saved.Text("Last_Checkpoint");

    /// <summary>The story begins, until its first checkpoint.</summary>
    public static readonly Saved<bool> IsNewGame = Saved.YesNo("NewGame");
    public static readonly Saved<bool> IsNewGamePlus = Saved.Switch("InNewGamePlus");
    public static readonly Saved<bool> IsSingleChapter = Saved.Switch("PlayingChapterMode");

    // What the player has with him.
    public static readonly Saved<bool> HasTaser = Saved.YesNo("Has_Gun");
    public static readonly Saved<bool> HasJetPack = Saved.YesNo("Has_JetPack");
    public static readonly Saved<bool> HasBlowTorch = Saved.YesNo("Has_BlowTorch");
    public static readonly Saved<bool> HasSoulEffects = Saved.YesNo("SoulEffectsActive");
    public static readonly Saved<int> Ammo = Saved.Count("Current_Ammo");
    public static readonly Saved<int> MostAmmo = Saved.Count("Current_MaxAmmo", 6);
    public static readonly Saved<int> HealthPacks = Saved.Count("Available_Healthpacks");
    public static readonly Saved<int> TaserClips = Saved.Count("Available_TaserClips");

    // What he has learnt and been helped with.
    public static readonly Saved<bool> HasHealed = Saved.Switch("firstHealPackPicked");
    public static readonly Saved<bool> KnowsJump = Saved.Switch("JumpHelpAuthorized");
    public static readonly Saved<bool> WasAssisted = Saved.Switch("AssistOnOnce");
    public static readonly Saved<string> BirthYear = Saved.Text("Player_Birth_Year");

    // What he has seen to its end, and how often.
    public static readonly Saved<bool> HasFinished = Saved.Switch("Game_Finished");
    public static readonly Saved<bool> HasFinishedChapter4 = Saved.Switch("Finished_Chapter4_AtLeastOnce");
    public static readonly Saved<bool> HasSeenLoopEnding = Saved.Switch("LoopEnding_Finished");
    public static readonly Saved<bool> HasSeenTreeEnding = Saved.Switch("TreeEnding_Finished");
    public static readonly Saved<int> Round = Saved.Count("Cycle_Count", 1);
    public static readonly Saved<int> Deaths = Saved.Count("Total_Deaths");
    public static readonly Saved<int> Seconds = Saved.Count("TotalSecsPlayed");
    public static readonly Saved<int> Recordings = Saved.Count("RecordingsPickedUp");

    // Events that were unlocked out of their season.
    public static readonly Saved<bool> HasHalloween = Saved.Switch("Halloween_Unlocked");
    public static readonly Saved<bool> HasChristmas = Saved.Switch("XMAS_Unlocked");

    /// <summary>The season that dresses the game; empty for none.</summary>
    public static readonly Saved<string> Season = Saved.Text("UserMod");

    public static Saved<int> DeathsIn(int level) => Saved.Count(level + "_Deaths");

    public static Saved<int> SecondsIn(int level) => Saved.Count("TotalSecsPlayed_" + level);
}
