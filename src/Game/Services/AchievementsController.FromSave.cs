namespace Velorn.Game.Services;

/// <summary>Unlocks achievements that the save proves.</summary>
public sealed partial class AchievementsController
{
    /// <summary>Stored in the save under their own ids.</summary>
    private static readonly string[] byName =
    [
        "laserSurgery", "lostInSpace", "sawMassacre", "pankake", "seeTheLight", "horseRider", "blowtorch", "useBlowTorch", "mirrorMaster",
        "accessGenerator", "restartGenerator", "toTheDeath", "freeLog", "freeCrows", "openGreatDoor", "gift", "whiteDoor", "grassHopper",
        "rate", "perfectWorld", "noAssist", "halloween", "xmas", "xmasWin", "unlockHalloween", "unlockXmas", "redBells", "greenBells",
        .. Achievements.PerfectChapters,
    ];

    /// <summary>Achievements unlocked meanwhile are not new and are not announced. In a level they are what the player has just done.</summary>
    public static bool IsCatchingUp { get; private set; }

    public static void CheckRetroactiveAchievements()
    {
        IsCatchingUp = Controls.Instance == null;
        try
        {
            UnlockWhatSaveTells(Instance);
        }
        finally
        {
            IsCatchingUp = false;
        }
    }

    private static IEnumerable<string> ProvedBefore(int level)
    {
        var levels = World.Current.Scenes.Levels().ToArray();
        // Whoever is in the second scene of a chapter has not finished it.
        if (Array.Find(levels, one => one.Number == level) is { IsContinuation: true } continued)
            level = continued.Chapter;
        return levels.Where(one => one.Number < level).SelectMany(one => one.Proves);
    }

    private static void UnlockWhatSaveTells(AchievementsController hub)
    {
        UnlockFrom(GameProgress.Colours, (1, "firstColorPack"), (3, "colorTrio"), (10, "collector"), (14, Achievements.AllColours));
        UnlockFrom(GameProgress.Recordings, (15, Achievements.AllRecordings));
        if (GameProgress.HasFinished.IsSet)
        {
            UnlockAll(["freeLog", "freeCrows", .. ProvedBefore(int.MaxValue)]);
            UnlockFrom(GameProgress.Round, (2, "rate"));
        }
        UnlockFrom(GameProgress.Deaths, (1, "firstDeath"), (5, "fifthDeath"), (10, "tenthDeath"), (15, "fifteenthDeath"), (15, "laserSurgery"));
        UnlockAll(byName.Where(id => GameProgress.HasAchieved(id).Value));
        if (GameProgress.HasJetPack.Value)
            hub.Unlock("jetpack");
        if (GameProgress.HasTaser.Value)
            hub.Unlock("taser");
        UnlockAll(ProvedBefore(GameProgress.Level.Value));
        var (loop, tree) = (GameProgress.HasSeenLoopEnding.Value, GameProgress.HasSeenTreeEnding.Value);
        if (loop)
            UnlockAll("chapter5Complete", "loopEnding");
        if (tree)
            UnlockAll("chapter5Complete", "treeEnding");
        if (loop && tree)
            hub.Unlock("BothEndings");

        void UnlockAll(params IEnumerable<string> ids)
        {
            foreach (var id in ids)
                hub.Unlock(id);
        }

        void UnlockFrom(Saved<int> count, params ReadOnlySpan<(int From, string Id)> steps)
        {
            foreach (var (from, id) in steps)
            {
                if (count.Value >= from)
                    hub.Unlock(id);
            }
        }
    }
}
