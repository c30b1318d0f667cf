namespace Velorn.Game.Services;

/// <summary>The leaderboards and the format of their scores.</summary>
public static class Leaderboards
{
    public const string Halloween = "halloween", Christmas = "xmas", Endless = "endless", EntireGame = "entireGame";

    /// <summary>In the order in which they are shown. The endless way is the last one.</summary>
    public static readonly string[] All = ["chapter1", "chapter2", "chapter3", "chapter4", "chapter5", EntireGame, Halloween, Christmas, Endless];

    /// <summary>Impossibly short times, in seconds. Scores below them are rejected.</summary>
    private static readonly (string Id, int Seconds)[] floors =
        [("chapter1", 113), ("chapter2", 105), ("chapter3", 62), ("chapter4", 200), ("chapter5", 64)];

    /// <summary>In points or metres, where more is better. All others are times in milliseconds.</summary>
    public static bool IsPoints(string id) => id is Halloween or Endless;

    /// <summary>In seconds; 0 if there is no limit.</summary>
    public static int FastestPossible(string id) => Array.Find(floors, floor => floor.Id == id).Seconds;

    public static bool IsBetter(string id, long score, long than) => IsPoints(id) ? score > than : score < than;

    /// <summary>The leaderboard's chapter, or 0.</summary>
    public static int ChapterOf(string id) => Array.FindIndex(floors, floor => floor.Id == id) + 1;

    /// <summary>The text key of its name.</summary>
    public static string TitleOf(string id) => id switch
    {
        EntireGame => "EntireGameTitle",
        Halloween => "Velornoween_Title",
        Christmas => "XMAS_Title",
        Endless => "Endless_Title",
        _ => "Chapter" + ChapterOf(id),
    };

    public static string Show(string id, long score) =>
        id == Endless ? $"{score} m" : IsPoints(id) ? Utils.GetLoc("EventPoints", score) : PlayTimes.Show(score * 0.001f);
}
