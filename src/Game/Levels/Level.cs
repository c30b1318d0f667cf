namespace Velorn.Game.Levels;

/// <summary>
/// A level's rules, declared in one file beside its scene. To build one:
/// <list type="number">
/// <item>Write the <see cref="Level"/> (Chapter2.cs is one) and add it in GameContent: world.Add(Chapter2.Level, () => new Level2Scene()).</item>
/// <item><see cref="Start"/> is what the player has at the beginning.</item>
/// <item>A checkpoint only needs its volume. It stores what the player has when he passes it, and a death restores
/// exactly that.</item>
/// <item><see cref="From"/> is only for players who start at a checkpoint they never passed (an older save, a test,
/// developer mode): name the first checkpoint after each thing won or lost. It applies until the next one named.</item>
/// <item><see cref="Next"/> is the scene that follows. Scenes that this edition lacks are skipped.</item>
/// <item>Only levels of <see cref="Kind"/> Chapter write to the story's save. The others keep their checkpoint in memory.</item>
/// <item>Restoring open doors or taken things behind a checkpoint is up to the room: see Checkpoints.LeftBehind.</item>
/// </list>
/// </summary>
public sealed record Level(GameScene Scene, LevelKind Kind)
{
    /// <summary>The level's number in saves and scores.</summary>
    public int Number => (int)Scene - 1;

    public Loadout Start { get; init; }

    /// <summary>What the player has from a checkpoint on, by the checkpoint's name.</summary>
    public Dictionary<string, Loadout> From { get; init; } = [];

    /// <summary>Null: back to the menu.</summary>
    public GameScene? Next { get; init; }

    /// <summary>
    /// The chapter that its time, score and achievements count for, or 0. The tree ending counts for the last chapter.
    /// </summary>
    public int Chapter { get; init; }

    /// <summary>Finishing it finishes the game, and reports the time of the whole run.</summary>
    public bool EndsGame { get; init; }

    /// <summary>A new game starts here, with the lessons on walking, looking and using things.</summary>
    public bool BeginsStory { get; init; }

    /// <summary>Spoken one second after the beginning.</summary>
    public string[] Greeting { get; init; } = [];

    /// <summary>Words after a death that don't fit everywhere: their number, and the checkpoints where they are said.</summary>
    public Dictionary<int, string[]> WordsOnlyAt { get; init; } = [];

    /// <summary>Words after a death that speak of falling. They are only said to somebody who fell.</summary>
    public int[] WordsAfterFall { get; init; } = [];

    /// <summary>Spoken after the screen has faded out at the end.</summary>
    public string[] LastWords { get; init; } = [];

    /// <summary>Seconds at the end before the screen fades out at the latest, for something to be seen. Not used with last words.</summary>
    public float Outlook { get; init; }

    /// <summary>An extra achievement for finishing it.</summary>
    public string? Reward { get; init; }

    /// <summary>Achievements that everybody has who is past this level. Unlocked from older saves.</summary>
    public string[] Proves { get; init; } = [];

    /// <summary>The help page for each checkpoint. An entry without checkpoints applies everywhere else.</summary>
    public HelpPlace[] Help { get; init; } = [];

    /// <summary>Spoken when the log is picked up.</summary>
    public string[] LogWords { get; init; } = ["PickUpLog_Level5_1", "PickUpLog_Level5_2"];

    /// <summary>Loose bricks below this height are removed.</summary>
    public float Bottom { get; init; } = -100;

    /// <summary>The default floor, for the sound of steps.</summary>
    public FootStepController.FloorType Floor { get; init; } =
        Kind == LevelKind.Christmas ? FootStepController.FloorType.SNOW : FootStepController.FloorType.METAL;

    public bool BeginsInWhite { get; init; }

    /// <summary>Continues a chapter from another scene, including its times.</summary>
    public bool IsContinuation => Chapter > 0 && Chapter != Number;

    /// <summary>The text keys of the heading and title at its start.</summary>
    public string Heading => IsEvent ? "EventType_Title" : Kind == LevelKind.Trial ? "" : "Chapter" + ShownNumber;

    public string Title => Kind switch
    {
        LevelKind.Halloween => "Velornoween_Title",
        LevelKind.Christmas => "XMAS_Title",
        LevelKind.Endless => "Endless_Title",
        LevelKind.Trial => Scene.ToString(),
        _ => $"Chapter{ShownNumber}_Title",
    };

    private int ShownNumber => Chapter > 0 ? Chapter : Number;

    /// <summary>The taser finds its targets here, whatever the player has chosen for the story: pumpkins are hard to hit.</summary>
    public bool HelpsAiming => Kind == LevelKind.Halloween;

    public bool IsStory => Kind == LevelKind.Chapter;

    /// <summary>Played in rounds, each from its beginning, for a better result.</summary>
    public bool IsEvent => IsSeasonal || Kind == LevelKind.Endless;

    /// <summary>Only offered in its season, and not part of the story.</summary>
    public bool IsSeasonal => Kind is LevelKind.Halloween or LevelKind.Christmas;

    /// <summary>The leaderboard of an event level, if it has one.</summary>
    public string? Board => Kind switch
    {
        LevelKind.Halloween => Leaderboards.Halloween,
        LevelKind.Christmas => Leaderboards.Christmas,
        LevelKind.Endless => Leaderboards.Endless,
        _ => Chapter > 0 ? "chapter" + Chapter : null,
    };

    /// <summary>A player who starts there has only just begun the level.</summary>
    public static bool IsFirstRoom(string checkpoint) => checkpoint is Journey.StartCheckpoint or "Room1";

    /// <param name="ofRoom">The page named by the room itself, or empty.</param>
    public string HelpAt(string checkpoint, string ofRoom)
    {
        if (Array.Find(Help, place => place.Checkpoints.Length == 0 || place.Checkpoints.Contains(checkpoint)) is not { } found)
            return HelpPlace.Contact;
        return found.RoomMayDiffer && ofRoom.Length > 0 ? ofRoom : found.Page;
    }

    /// <summary>What a player has who starts at a checkpoint without having passed it. The names are in the order of play.</summary>
    public Loadout LoadoutAt(string checkpoint, IEnumerable<string> inOrder)
    {
        var loadout = Start;
        foreach (var name in inOrder)
        {
            loadout = From.GetValueOrDefault(name, loadout);
            if (name == checkpoint)
                return loadout;
        }
        // Unknown checkpoint: he starts at the beginning.
        return Start;
    }
}

/// <param name="Page">A help page, and after a # the place on it.</param>
public sealed record HelpPlace(string Page, params string[] Checkpoints)
{
    /// <summary>A room that he has entered since can name another page instead.</summary>
    public bool RoomMayDiffer { get; init; }

    /// <summary>The page when there is no level.</summary>
    public const string Contact = "contact-us";
}

public enum LevelKind
{
    /// <summary>Part of the story and its save.</summary>
    Chapter,

    Bonus,
    Halloween,
    Christmas,
    Endless,
    Editor,

    /// <summary>For trying things out.</summary>
    Trial,
}

/// <summary>What the player has, and whether he is in the changed state of chapter 5.</summary>
[Flags]
public enum Loadout
{
    Nothing = 0,
    Taser = 1,
    JetPack = 2,
    BlowTorch = 4,

    /// <summary>Walks slowly, can't jump, and sees noise.</summary>
    SoulEffects = 8,
}
