/*
 * Holds the fixed list of achievements and answers questions about them by id. The list is built
 * once from groups of ids, then indexed for IsKnown and StepsOf. FurthestChapter comes from the
 * save: 5 once the game is finished, otherwise the highest of 1, the saved level up to 5, and the
 * chapter after any completed one. IsSecretTo compares a chapter with such a number.
 */
namespace Velorn.Game.Services;

public enum AchievementGroup { Story, Search, Skill, Mishaps }

/// <summary>Title and description are the texts "Achievement_" + id, and the same with "_Text".</summary>
/// <param name="Chapter">Hidden until the player has reached this chapter; none: until he has unlocked it.</param>
public sealed record Achievement(string Id, AchievementGroup Group, int? Chapter, int Steps = 1)
{
    /// <summary>
    /// An achievement of chapter 3 is secret at 2 and shown at 3. Without a chapter it is compared
    /// with the largest int, so progress alone does not reveal it.
    /// </summary>
    public bool IsSecretTo(int furthestChapter) => furthestChapter < (Chapter ?? int.MaxValue);
}

/// <summary>All achievements, in the order in which they are listed.</summary>
public static class Achievements
{
    /// <summary>
    /// The two achievements with several steps. ReportSteps in AchievementsController uses these
    /// ids to find the step count and the known progress.
    /// </summary>
    public const string AllColours = "fullColors", AllRecordings = "masterExplorer";

    public static readonly Achievement[] All =
    [
        .. Story(1, "taser", "chapter1Complete"),
        .. Story(2, "jetpack", "chapter2Complete"),
        .. Story(3, "chapter3Complete"),
        .. Story(4, "blowtorch", "useBlowTorch", "mirrorMaster", "freeLog", "freeCrows", "accessGenerator", "restartGenerator", "openGreatDoor",
            "whiteDoor", "chapter4Complete"),
        .. Story(5, "grassHopper", "chapter5Complete", "loopEnding", "treeEnding", "BothEndings"),

        .. Of(AchievementGroup.Search, 1, "firstColorPack", "colorTrio", "collector"),
        new(AllColours, AchievementGroup.Search, 1, 14), new(AllRecordings, AchievementGroup.Search, 1, 15),
        .. Of(AchievementGroup.Search, 1, "artist"),
        .. Of(AchievementGroup.Search, null, "gift", "unlockHalloween", "halloween", "unlockXmas", "xmas"),

        .. Of(AchievementGroup.Skill, 1, "chapter1Perfect"),
        .. Of(AchievementGroup.Skill, 2, "chapter2Perfect"),
        .. Of(AchievementGroup.Skill, 3, "chapter3Perfect"),
        .. Of(AchievementGroup.Skill, 4, "chapter4Perfect"),
        .. Of(AchievementGroup.Skill, 5, "chapter5Perfect", "perfectWorld", "noAssist", "rate"),
        .. Of(AchievementGroup.Skill, null, "xmasWin", "redBells", "greenBells"),

        .. Of(AchievementGroup.Mishaps, 1, "firstDeath", "fifthDeath", "tenthDeath", "fifteenthDeath", "lostInSpace", "sawMassacre", "laserSurgery"),
        .. Of(AchievementGroup.Mishaps, 2, "pankake"),
        .. Of(AchievementGroup.Mishaps, 3, "seeTheLight"),
        .. Of(AchievementGroup.Mishaps, 4, "horseRider"),
        .. Of(AchievementGroup.Mishaps, null, "toTheDeath"),
    ];

    /// <summary>
    /// Each id must also stand in the list above. The perfectWorld achievement is unlocked when the
    /// service reports all of these as complete.
    /// </summary>
    public static readonly string[] PerfectChapters = ["chapter1Perfect", "chapter2Perfect", "chapter3Perfect", "chapter4Perfect", "chapter5Perfect"];

    /// <summary>
    /// Must stay below the list, because static fields are set in the order they are written. Two
    /// entries with the same id would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, Achievement> byId = All.ToDictionary(one => one.Id);

    /// <summary>The furthest chapter that the player has reached.</summary>
    public static int FurthestChapter => GameProgress.HasFinished.IsSet ? 5 : Enumerable.Range(1, 4)
        .Where(chapter => GameProgress.HasAchieved($"chapter{chapter}Complete").Value).Select(chapter => chapter + 1)
        .Append(Math.Min(5, GameProgress.Level.ValueOr(1))).Append(1).Max();

    /// <summary>Other ids can be unlocked too, but are only stored in the save.</summary>
    public static bool IsKnown(string id) => byId.ContainsKey(id);

    /// <summary>
    /// An unknown id counts as one step. With 14 steps, going from 0 to 50 percent is reported as
    /// 7.
    /// </summary>
    public static int StepsOf(string id) => byId.GetValueOrDefault(id)?.Steps ?? 1;

    private static Achievement[] Story(int chapter, params string[] ids) => Of(AchievementGroup.Story, chapter, ids);

    /// <summary>
    /// Leaves Steps at 1, which is why the two entries with more steps are created directly in the
    /// list.
    /// </summary>
    private static Achievement[] Of(AchievementGroup group, int? chapter, params string[] ids) => [.. ids.Select(id => new Achievement(id, group, chapter))];
}
