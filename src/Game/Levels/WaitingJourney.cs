namespace Velorn.Game.Levels;

/// <summary>
/// A journey that was left to take the other way or to play a single chapter, or what it was left for when that was left in the
/// middle. It waits in the save, with all that belongs to its place, until the player returns to it or the one under way is over.
/// </summary>
internal static class WaitingJourney
{
    private const int LastChapter = 5;
    private const char Between = '\n', Is = '=';

    private static readonly Saved<string> kept = Saved.Text("Waiting_Journey");

    private static readonly HashSet<string> keys =
    [
        GameProgress.Level.Key, GameProgress.Checkpoint.Key, GameProgress.CheckpointLoadout.Key, GameProgress.Dialog.Key,
        GameProgress.IsNewGame.Key, GameProgress.IsNewGamePlus.Key, GameProgress.IsSingleChapter.Key, GameProgress.IsShortWay.Key, GameProgress.Round.Key,
        GameProgress.HasTaser.Key, GameProgress.HasJetPack.Key, GameProgress.IsJetPackBroken.Key, GameProgress.HasBlowTorch.Key,
        GameProgress.HasSoulEffects.Key, GameProgress.Health.Key, GameProgress.Ammo.Key, GameProgress.MostAmmo.Key,
        GameProgress.HealthPacks.Key, GameProgress.TaserClips.Key, GameProgress.KnowsJump.Key, GameProgress.WasAssisted.Key,
        GameProgress.GameTime.Key, GameProgress.LevelTime.Key, GameProgress.JourneyDeaths.Key,
        .. Enumerable.Range(1, LastChapter + 1).SelectMany(level => (string[])[GameProgress.TimeIn(level).Key, GameProgress.DeathsIn(level).Key]),
    ];

    /// <summary>How the keys of things begin that a level keeps as the player left them.</summary>
    private static readonly string[] things = ["Stage_", "Run_Start", "PandoraLoopEndingDroppedPosition", "Walls_", "Cores_", "Terminal_"];

    public static bool Exists => kept.Value.Length > 0;

    /// <summary>The number of its level.</summary>
    public static int Level => ValueText.ToInt(Read().GetValueOrDefault(GameProgress.Level.Key, ""));

    public static string Checkpoint => Read().GetValueOrDefault(GameProgress.Checkpoint.Key, "");

    /// <summary>What waits is a chapter that was chosen, and not a journey through the story.</summary>
    public static bool IsSingleChapter => IsSingle(Read());

    /// <summary>The text that names the way back to it.</summary>
    public static string WayBack => IsSingleChapter ? "OtherChapter" : "OtherJourney";

    /// <summary>What waits is a way to one of the endings.</summary>
    public static bool IsOtherWay => Level >= LastChapter && IsSingleChapter;

    /// <summary>The menu has a button of its own for it. To the other ending, "take the other way" leads.</summary>
    public static bool HasOwnButton => Exists && !(StoryEnd.OneIsLeft && IsOtherWay);

    /// <summary>The present journey waits from now on.</summary>
    public static void Leave() => kept.Value = string.Join(Between, Present().Select(pair => pair.Key + Is + pair.Value));

    /// <summary>The one that waits goes on, and the present one waits in its place.</summary>
    public static void Exchange()
    {
        var waiting = Read();
        Leave();
        Put(waiting);
    }

    /// <summary>The present one is over: the one that waits, if any, goes on.</summary>
    public static void Resume()
    {
        if (!Exists)
            return;
        Put(Read());
        kept.Forget();
    }

    private static void Put(Dictionary<string, string> journey)
    {
        foreach (var (key, _) in Present())
            VelornSave.DeleteKey(key);
        foreach (var (key, value) in journey)
            VelornSave.SaveKey(key, value, true);
        VelornSave.DeleteLevelKey(GameProgress.Health.Key);
        (PlayTimes.Current.Game, PlayTimes.Current.Level) = (GameProgress.GameTime.Value, GameProgress.LevelTime.Value);
    }

    private static KeyValuePair<string, string>[] Present() =>
        [.. VelornSave.Table.Where(pair => keys.Contains(pair.Key) || VelornSave.IsPlayedCinematic(pair.Key) || things.Any(pair.Key.StartsWith))];

    /// <summary>Where somebody is in the story: his journey, also while it waits for a single chapter.</summary>
    public static IReadOnlyDictionary<string, string> StoryIn(IReadOnlyDictionary<string, string> save) =>
        Read(save.GetValueOrDefault(kept.Key, "")) is { Count: > 0 } waiting && !IsSingle(waiting) ? waiting : save;

    private static bool IsSingle(IReadOnlyDictionary<string, string> journey) => ValueText.ToBool(journey.GetValueOrDefault(GameProgress.IsSingleChapter.Key, ""));

    private static Dictionary<string, string> Read() => Read(kept.Value);

    private static Dictionary<string, string> Read(string text) => text.Split(Between)
        .Select(line => line.Split(Is, 2)).Where(parts => parts.Length == 2)
        .DistinctBy(parts => parts[0]).ToDictionary(parts => parts[0], parts => parts[1]);
}
