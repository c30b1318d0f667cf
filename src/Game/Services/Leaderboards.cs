namespace Velorn.Game.Services;

/// <summary>The leaderboards, and what their scores mean.</summary>
public static class Leaderboards
{
    public const string Halloween = "halloween", Christmas = "xmas", EntireGame = "entireGame";

    public static readonly string[] All = ["chapter1", "chapter2", "chapter3", "chapter4", "chapter5", EntireGame, Halloween, Christmas];

    /// <summary>Nobody finishes a chapter in less: such a time comes from a fault or a trick.</summary>
    private static readonly (string Id, int Seconds)[] floors =
        [("chapter1", 113), ("chapter2", 105), ("chapter3", 62), ("chapter4", 200), ("chapter5", 64)];

    /// <summary>Points, of which more are better; all others are times in milliseconds.</summary>
    public static bool IsPoints(string id) => id == Halloween;

    /// <summary>0 where any time counts.</summary>
    public static int FastestPossible(string id) => Array.Find(floors, floor => floor.Id == id).Seconds;

    public static bool IsBetter(string id, long score, long than) => IsPoints(id) ? score > than : score < than;

    /// <summary>The chapter that it belongs to, or 0.</summary>
    public static int ChapterOf(string id) => Array.FindIndex(floors, floor => floor.Id == id) + 1;

    /// <summary>The key of its name.</summary>
    public static string TitleOf(string id) => id switch
    {
        EntireGame => "EntireGameTitle",
        Halloween => "Velornoween_Title",
        Christmas => "XMAS_Title",
        _ => "Chapter" + ChapterOf(id),
    };

    public static string Show(string id, long score) =>
        IsPoints(id) ? score.ToString() : Controls.GetFormattedElapsedTimeFromSeconds(score * 0.001f);
}
