namespace Velorn.Game.Services;

/// <summary>The descriptions of save slots, and the chapters' names.</summary>
public sealed partial class AchievementsController
{
    /// <summary>Describes a slot that was never written in a chapter.</summary>
    public const string NoChapterYet = "Menu";

    private const string Unchanged = "UNCHANGED";

    public static string GetGPGSavedGameDescription(string current)
    {
        if (current == "")
            current = NoChapterYet;
        if (Controls.Instance is null)
        {
            var isAtStart = GameProgress.Checkpoint.Value is "" or "Start" && GameProgress.Level.Value <= 1;
            return isAtStart ? Utils.GetLoc("MainMenu") : current;
        }
        return GetChapterTitle(-1, true) == Unchanged
            ? current
            : Describe(-1, GameProgress.Round.Value, GameProgress.DeathsInJourney);
    }

    public static string GetChapterTitle(int chapter, bool returnUnchanged) => TextOf(chapter, returnUnchanged, level => level.Heading);

    public static string GetChapterName(int chapter, bool returnUnchanged) => TextOf(chapter, returnUnchanged, level => level.Title);

    /// <summary>From the save itself: where its player is in the story.</summary>
    public static string Describe(IReadOnlyDictionary<string, string> save)
    {
        var story = WaitingJourney.StoryIn(save);
        var (level, cycles) = (Count("Current_Level", 1), Count("Cycle_Count", 1));
        return level <= 1 && cycles <= 1 && story.GetValueOrDefault("Last_Checkpoint", "") is "" or "Start"
            ? Utils.GetLoc("MainMenu")
            : Describe(level, cycles, Count("Journey_Deaths", Count("Total_Deaths", 0)));

        int Count(string key, int missing) => story.TryGetValue(key, out var text) || save.TryGetValue(key, out text) ? ValueText.ToInt(text) : missing;
    }

    private static string Describe(int chapter, int cycles, int deaths) =>
        $"{GetChapterTitle(chapter, true)} | {GetChapterName(chapter, true)}\n{Utils.GetLoc("Cycle_Count")} {cycles} | {Utils.GetLoc("Iteration_Count")} {deaths}";

    /// <summary>The current level's if there is no number. Seasonal levels, one's own and trials don't change a slot's description.</summary>
    private static string TextOf(int number, bool returnUnchanged, Func<Level, string> key)
    {
        if (number <= 0)
            number = Controls.Instance?.currentLevel ?? 0;
        if (number <= 0)
            return Unchanged;
        var scene = GameScenes.OfLevel(number);
        // The slot may come from an edition with more chapters.
        var level = World.Current.Scenes.Find(scene) ?? new Level(scene, LevelKind.Chapter);
        return returnUnchanged && (level.IsSeasonal || level.Kind is LevelKind.Editor or LevelKind.Trial) ? Unchanged : Utils.GetLoc(key(level));
    }
}
