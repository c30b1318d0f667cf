namespace Velorn.Game.Levels;

/// <summary>
/// The player's progress in the current level: his last checkpoint and what he had there. For story levels it is saved. Other
/// levels keep it in memory only and don't touch the story's keys.
/// </summary>
public sealed class Journey
{
    public const string StartCheckpoint = "Start";
    public const string EndCheckpoint = "End";

    private static readonly (Loadout Part, Saved<bool> Saved)[] owned =
    [
        (Loadout.Taser, GameProgress.HasTaser), (Loadout.JetPack, GameProgress.HasJetPack), (Loadout.BlowTorch, GameProgress.HasBlowTorch),
        (Loadout.SoulEffects, GameProgress.HasSoulEffects),
    ];

    /// <summary>The last level played outside the story, until the story continues.</summary>
    private sealed class Aside
    {
        public static Aside Current => Profile.Current.Get<Aside>();

        public GameScene Scene { get; set; }

        public string Checkpoint { get; set; } = "";

        public string Loadout { get; set; } = "";
    }

    private Journey(Level level) => Level = level;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static Journey? Current => Controls.Instance?.Journey;

    public Level Level { get; }

    /// <summary>What the player has when he starts: at the level's beginning, or at his last checkpoint.</summary>
    public Loadout Loadout { get; private set; }

    internal Stay Stay { get; } = new();

    /// <summary>This is another level than the one played before, so its time starts at 0.</summary>
    public bool LeavesOtherLevel { get; private set; }

    /// <summary>The saved checkpoint does not exist in this level: the level starts from its beginning.</summary>
    public bool HasLostPlace { get; private set; }

    /// <summary>A copy of the save was kept then.</summary>
    public bool IsSaveKept { get; private set; }

    /// <summary>Where the player comes back: the name of a checkpoint, or "Start".</summary>
    public string Checkpoint
    {
        get => (Level.IsStory ? GameProgress.Checkpoint.Value : Aside.Current.Checkpoint) is { Length: > 0 } name
            ? name
            : StartCheckpoint;
        set
        {
            if (Level.IsStory)
                GameProgress.Checkpoint.Value = value;
            else
                Aside.Current.Checkpoint = value;
        }
    }

    public bool IsAtStart => Checkpoint == StartCheckpoint;

    /// <summary>Stored together with the level's and checkpoint's name, so that it is never used for another place.</summary>
    private string KeptLoadout
    {
        get => Level.IsStory ? GameProgress.CheckpointLoadout.Value : Aside.Current.Loadout;
        set
        {
            if (Level.IsStory)
                GameProgress.CheckpointLoadout.Value = value;
            else
                Aside.Current.Loadout = value;
        }
    }

    private string Place => $"{Level.Scene}/{Checkpoint}: ";

    /// <summary>For whoever has two places in one chapter: what is to be done there.</summary>
    public static string PlaceName(int level, string checkpoint)
    {
        var (chapter, task) = (Utils.GetLoc($"Chapter {level}"), $"Task_Level{level}_{checkpoint}");
        return World.Current.Texts.Has(task) ? $"{chapter}: {Utils.GetLoc(task)}" : chapter;
    }

    /// <summary>Starts the level at the last checkpoint. Requires that the scene's checkpoints exist.</summary>
    public static Journey Continue(World world)
    {
        var journey = new Journey(world.Scenes.Active());
        var scene = journey.Level.IsStory ? default : journey.Level.Scene;
        journey.LeavesOtherLevel = scene != Aside.Current.Scene;
        if (journey.LeavesOtherLevel)
            (Aside.Current.Scene, Aside.Current.Checkpoint, Aside.Current.Loadout) = (scene, "", "");
        if (journey.Level.IsStory)
            GameProgress.Level.Value = journey.Level.Number;
        string[] checkpoints = [.. world.FindAny("Checkpoints")?.Children.Select(one => one.Name) ?? []];
        if (journey.Level.IsStory && !journey.IsAtStart && !checkpoints.Contains(journey.Checkpoint))
            journey.LosePlace(hasAny: checkpoints.Length > 1);
        if (journey.Level.Board is { } board)
            LastPlayed.Board = board;
        journey.Loadout = journey.FindLoadout(checkpoints);
        journey.SaveOwned(journey.Loadout);
        return journey;
    }

    /// <summary>A death from now on leads back here, with exactly this loadout.</summary>
    public void Pass(string checkpoint, Loadout loadout)
    {
        Checkpoint = checkpoint;
        KeptLoadout = Place + loadout;
        SaveOwned(loadout);
    }

    /// <summary>Back to the level's beginning.</summary>
    public void Restart() => Checkpoint = StartCheckpoint;

    /// <summary>Not a damaged save when the level has no checkpoints: then it is still the previous level's.</summary>
    private void LosePlace(bool hasAny)
    {
        if (hasAny)
        {
            Log.Warn($"{Level.Scene} has no checkpoint {Checkpoint}");
            (HasLostPlace, IsSaveKept) = (true, VelornSave.KeepCopy());
        }
        Restart();
    }

    private Loadout FindLoadout(string[] checkpoints)
    {
        if (IsAtStart)
            return Level.Start;
        if (KeptLoadout.StartsWith(Place, StringComparison.Ordinal)
            && Enum.TryParse<Loadout>(KeptLoadout[Place.Length..], out var kept))
            return kept;
        return Level.LoadoutAt(Checkpoint, checkpoints);
    }

    private void SaveOwned(Loadout loadout)
    {
        if (!Level.IsStory)
            return;
        foreach (var (part, saved) in owned)
            saved.Value = loadout.HasFlag(part);
    }
}
