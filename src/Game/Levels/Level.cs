namespace Velorn.Game.Levels;

/// <summary>
/// What a level is, told once, in a file beside its scene. For whoever builds one:
/// <list type="number">
/// <item>Write the <see cref="Level"/> (Chapter2.cs is one) and add it in GameContent: world.Add(Chapter2.Level, () => new Level2Scene()).</item>
/// <item><see cref="Start"/> is what the player has at its beginning, however he comes there.</item>
/// <item>A checkpoint needs nothing more than its volume: it keeps what he has as he passes it, and a death gives back
/// exactly that. So a thing that is taken or lost between two checkpoints needs no word here either.</item>
/// <item><see cref="From"/> is only for who starts at a checkpoint that he never passed (an older save, a test, a jump in
/// developer mode): name the first checkpoint behind each thing won or lost. It holds until the next one named.</item>
/// <item><see cref="Next"/> is what its "End" leads to. What this edition lacks is skipped.</item>
/// <item>Every <see cref="Kind"/> but Chapter leaves the story's save alone: its checkpoints live as long as the program.</item>
/// <item>What stands behind a checkpoint (open doors, things taken) is the room's own matter: see Checkpoints.LeftBehind.</item>
/// </list>
/// </summary>
public sealed record Level(GameScene Scene, LevelKind Kind)
{
    /// <summary>Saves and scores count levels by this.</summary>
    public int Number => (int)Scene - 1;

    public Loadout Start { get; init; }

    /// <summary>By the name of a checkpoint: what the player has from there on.</summary>
    public Dictionary<string, Loadout> From { get; init; } = [];

    /// <summary>None: the player goes back to the menu.</summary>
    public GameScene? Next { get; init; }

    /// <summary>
    /// The chapter whose time, score and achievements it counts for, or 0. The tree's ending is a part of the last one.
    /// </summary>
    public int Chapter { get; init; }

    /// <summary>Its end is the end of the game: the time of the whole run counts.</summary>
    public bool EndsGame { get; init; }

    /// <summary>The player wakes here in a new game, and learns to walk, to look and to use things.</summary>
    public bool BeginsStory { get; init; }

    /// <summary>She says it a second after the beginning.</summary>
    public string[] Greeting { get; init; } = [];

    /// <summary>Said into the dark behind its "End", which then stays dark for longer.</summary>
    public string[] LastWords { get; init; } = [];

    /// <summary>The achievement for its "End", besides those that every chapter has.</summary>
    public string? Reward { get; init; }

    /// <summary>Achieved by everybody who came further: a save from before they were counted brings them.</summary>
    public string[] Proves { get; init; } = [];

    /// <summary>For who is stuck: the first page whose checkpoint he came through last. One without a checkpoint is for all other places.</summary>
    public HelpPlace[] Help { get; init; } = [];

    /// <summary>Said when the log is picked up.</summary>
    public string[] LogWords { get; init; } = ["PickUpLog_Level5_1", "PickUpLog_Level5_2"];

    /// <summary>The height below which loose bricks are gone.</summary>
    public float Bottom { get; init; } = -100;

    /// <summary>What the floor sounds like where nothing else is said.</summary>
    public FootStepController.FloorType Floor { get; init; } =
        Kind == LevelKind.Christmas ? FootStepController.FloorType.SNOW : FootStepController.FloorType.METAL;

    public bool BeginsInWhite { get; init; }

    /// <summary>It goes on with a chapter that began in another scene, and so do its times.</summary>
    public bool IsContinuation => Chapter > 0 && Chapter != Number;

    /// <summary>The keys of what is written over its first seconds.</summary>
    public string Heading => Kind is LevelKind.Halloween or LevelKind.Christmas or LevelKind.Endless ? "EventType_Title" : "Chapter" + ShownNumber;

    public string Title => Kind switch
    {
        LevelKind.Halloween => "Velornoween_Title",
        LevelKind.Christmas => "XMAS_Title",
        LevelKind.Endless => "Endless_Title",
        _ => $"Chapter{ShownNumber}_Title",
    };

    private int ShownNumber => Chapter > 0 ? Chapter : Number;

    public bool IsStory => Kind == LevelKind.Chapter;

    /// <summary>Open in its season only, and no part of the journey.</summary>
    public bool IsSeasonal => Kind is LevelKind.Halloween or LevelKind.Christmas;

    /// <summary>The leaderboard for what is done here. Some have none.</summary>
    public string? Board => Kind switch
    {
        LevelKind.Halloween => Leaderboards.Halloween,
        LevelKind.Christmas => Leaderboards.Christmas,
        _ => Chapter > 0 ? "chapter" + Chapter : null,
    };

    /// <summary>Whoever comes back there has only just begun.</summary>
    public static bool IsFirstRoom(string checkpoint) => checkpoint is Journey.StartCheckpoint or "Room1";

    /// <param name="ofRoom">The page that the room itself names, or "".</param>
    public string HelpAt(string checkpoint, string ofRoom)
    {
        if (Array.Find(Help, place => place.Checkpoint == checkpoint || place.Checkpoint == "") is not { } found)
            return HelpPlace.Contact;
        return found.RoomMayDiffer && ofRoom.Length > 0 ? ofRoom : found.Page;
    }

    /// <summary>What somebody has who starts at a checkpoint without having passed it. The names come in the order of play.</summary>
    public Loadout LoadoutAt(string checkpoint, IEnumerable<string> inOrder)
    {
        var loadout = Start;
        foreach (var name in inOrder)
        {
            loadout = From.GetValueOrDefault(name, loadout);
            if (name == checkpoint)
                return loadout;
        }
        // It is not among them: he starts at the beginning.
        return Start;
    }
}

/// <param name="Page">A help page, and after a # the place on it.</param>
/// <param name="RoomMayDiffer">A room can name another page instead.</param>
public sealed record HelpPlace(string Page, string Checkpoint = "", bool RoomMayDiffer = false)
{
    /// <summary>For who is nowhere.</summary>
    public const string Contact = "contact-us";
}

public enum LevelKind
{
    /// <summary>Part of the story, which the save follows.</summary>
    Chapter,

    Bonus,
    Halloween,
    Christmas,
    Endless,
    Editor,

    /// <summary>A place to try things out.</summary>
    Trial,
}

/// <summary>What the player has with him, and whether he is in the changed state.</summary>
[Flags]
public enum Loadout
{
    Nothing = 0,
    Taser = 1,
    JetPack = 2,
    BlowTorch = 4,

    /// <summary>Slow, unable to jump, seeing snow.</summary>
    SoulEffects = 8,
}
