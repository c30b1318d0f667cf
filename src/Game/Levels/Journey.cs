namespace Velorn.Game.Levels;

/// <summary>
/// How far the player has come in the level that is played, and what he had with him there. In the story that is saved. The other
/// levels write none of the story's keys: it waits where the player left it, and they know only in memory where he comes back.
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

    /// <summary>The level beside the story that was played last, if the story has not gone on since.</summary>
    private static (GameScene Scene, string Checkpoint, string Loadout) beside;

    private Journey(Level level) => Level = level;

    public Level Level { get; }

    /// <summary>What the player has as he begins here: at the level's start, or at his last checkpoint.</summary>
    public Loadout Loadout { get; private set; }

    internal Stay Stay { get; } = new();

    /// <summary>The level was just played for the first time since another one: its time begins anew.</summary>
    public bool LeavesOtherLevel { get; private set; }

    /// <summary>The save named a place that this level does not have: it begins anew, and a copy of the save is kept.</summary>
    public bool HasLostPlace { get; private set; }

    /// <summary>Where the player comes back: the name of a checkpoint, or "Start".</summary>
    public string Checkpoint
    {
        get => (Level.IsStory ? GameProgress.Checkpoint.Value : beside.Checkpoint) is { Length: > 0 } name
            ? name
            : StartCheckpoint;
        set
        {
            if (Level.IsStory)
                GameProgress.Checkpoint.Value = value;
            else
                beside.Checkpoint = value;
        }
    }

    public bool IsAtStart => Checkpoint == StartCheckpoint;

    /// <summary>What the player had at the checkpoint. The place stands with it: nothing else may be taken for it.</summary>
    private string KeptLoadout
    {
        get => Level.IsStory ? GameProgress.CheckpointLoadout.Value : beside.Loadout;
        set
        {
            if (Level.IsStory)
                GameProgress.CheckpointLoadout.Value = value;
            else
                beside.Loadout = value;
        }
    }

    private string Place => $"{Level.Scene}/{Checkpoint}: ";

    /// <summary>Goes on where the player came through last. All checkpoints of the level stand already.</summary>
    public static Journey Continue(World world)
    {
        var journey = new Journey(world.Scenes.Active());
        var scene = journey.Level.IsStory ? default : journey.Level.Scene;
        journey.LeavesOtherLevel = scene != beside.Scene;
        if (journey.LeavesOtherLevel)
            beside = (scene, "", "");
        if (journey.Level.IsStory)
            GameProgress.Level.Value = journey.Level.Number;
        string[] checkpoints = [.. world.FindAny("Checkpoints")?.Children.Select(one => one.Name) ?? []];
        if (journey.Level.IsStory && !journey.IsAtStart && !checkpoints.Contains(journey.Checkpoint))
            journey.LosePlace(hasAny: checkpoints.Length > 1);
        journey.Loadout = journey.FindLoadout(checkpoints);
        journey.SaveOwned(journey.Loadout);
        return journey;
    }

    /// <summary>A death from now on leads back here, with just this.</summary>
    public void Pass(string checkpoint, Loadout loadout)
    {
        Checkpoint = checkpoint;
        KeptLoadout = Place + loadout;
        SaveOwned(loadout);
    }

    /// <summary>The level begins anew.</summary>
    public void Restart() => Checkpoint = StartCheckpoint;

    /// <summary>Whoever comes through a door into a level without checkpoints still has the one before the door.</summary>
    private void LosePlace(bool hasAny)
    {
        if (hasAny)
        {
            Log.Warn($"{Level.Scene} has no checkpoint {Checkpoint}");
            VelornSave.KeepCopy();
            HasLostPlace = true;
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
