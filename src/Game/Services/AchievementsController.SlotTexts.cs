namespace Velorn.Game.Services;

/// <summary>How a slot describes itself, and what the chapters are called.</summary>
public sealed partial class AchievementsController
{
    private const string Unchanged = "UNCHANGED";

    public static string GetGPGSavedGameDescription(string current)
    {
        if (current == "")
            current = "Menu";
        if (Controls.Instance is null)
        {
            var isAtStart = GameProgress.Checkpoint.Value is "" or "Start" && GameProgress.Level.Value <= 1;
            return isAtStart ? Utils.GetLoc("MainMenu") : current;
        }
        return GetChapterTitle(-1, true) == Unchanged
            ? current
            : Describe(-1, GameProgress.Round.Value, GameProgress.Deaths.ValueOr(1));
    }

    public static string GetChapterTitle(int chapter, bool returnUnchanged) => ChapterText(chapter, returnUnchanged, "", "EventType_Title", "EventType_Title");

    public static string GetChapterName(int chapter, bool returnUnchanged) => ChapterText(chapter, returnUnchanged, "_Title", "Velornoween_Title", "XMAS_Title");

    private static string Describe(int chapter, int cycles, int deaths) =>
        $"{GetChapterTitle(chapter, true)} | {GetChapterName(chapter, true)}\n{Utils.GetLoc("Cycle_Count")} {cycles} | {Utils.GetLoc("Iteration_Count")} {deaths}";

    /// <summary>Of the current one, when none is named. Events belong to no chapter.</summary>
    private static string ChapterText(int chapter, bool returnUnchanged, string suffix, string halloween, string christmas)
    {
        if (chapter <= 0)
            chapter = Controls.Instance?.currentLevel ?? 0;
        return chapter switch
        {
            <= 0 => Unchanged,
            MenuController.halloweenLevelID or MenuController.xmasLevelID when returnUnchanged => Unchanged,
            MenuController.halloweenLevelID => Utils.GetLoc(halloween),
            MenuController.xmasLevelID => Utils.GetLoc(christmas),
            MenuController.treeEndingChapterNumber => Utils.GetLoc("Chapter5" + suffix),
            _ => Utils.GetLoc("Chapter" + chapter + suffix),
        };
    }
}
