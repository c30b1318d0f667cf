namespace Velorn.Game.Narrative;

/// <summary>How a line is said. A line is calm unless its text file says otherwise.</summary>
internal sealed record VoiceMood
{
    public static readonly VoiceMood Calm = new();

    private static readonly Dictionary<string, VoiceMood> moods = new()
    {
        ["calm"] = Calm,
        // Wide leaps, and a little lift where a sentence ends.
        ["joking"] = new() { Height = 1, Range = 1.5f, Pace = 0.93f, LastGlide = 1.03f },
        // Quick, narrow and not quite steady.
        ["worried"] = new() { Height = 1, Range = 0.6f, Pace = 0.88f, Tremble = 0.014f, Unevenness = 0.16f },
        ["sad"] = new() { Height = -1, Range = 0.7f, Pace = 1.22f, LastGlide = 0.78f },
        // At the ear: breath and hardly any room.
        ["close"] = new() { Height = -1, Pace = 1.1f, Softness = 1.6f, Breath = 0.35f, Room = 0.05f, Loudness = 0.8f },
        ["far"] = new() { Pace = 1.15f, Room = 0.5f, RoomSeconds = 2.4f, Highest = 1700, Loudness = 0.75f },
        // On an old tape.
        ["recorded"] = new() { Room = 0.04f, Lowest = 420, Highest = 2600, Hiss = 0.012f },
    };

    /// <summary>Steps of the scale above or below her usual voice.</summary>
    public float Height { get; private init; }

    /// <summary>How far the melody swings.</summary>
    public float Range { get; private init; } = 1;

    /// <summary>Length of a syllable, 1 as usual.</summary>
    public float Pace { get; private init; } = 1;

    /// <summary>Part of the pitch by which it wavers.</summary>
    public float Tremble { get; private init; } = 0.006f;

    /// <summary>Part of a syllable's length by which it varies.</summary>
    public float Unevenness { get; private init; } = 0.07f;

    /// <summary>Where the last syllable of a statement glides to, as part of its pitch.</summary>
    public float LastGlide { get; private init; } = 0.84f;

    /// <summary>How fast the overtones fade.</summary>
    public float Softness { get; private init; } = 1.1f;

    public float Breath { get; private init; } = 0.03f;

    /// <summary>How much of the room is heard, and how long it rings.</summary>
    public float Room { get; private init; } = 0.16f;
    public float RoomSeconds { get; private init; } = 1;

    /// <summary>What lies outside grows faint, in hertz.</summary>
    public float Lowest { get; private init; } = 40;
    public float Highest { get; private init; } = 3000;

    public float Hiss { get; private init; }

    public float Loudness { get; private init; } = 1;

    public static VoiceMood? Named(string name) => moods.GetValueOrDefault(name);
}
