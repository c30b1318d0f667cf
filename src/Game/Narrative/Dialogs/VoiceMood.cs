namespace Velorn.Game.Narrative;

/// <summary>How a line is spoken. The default is calm.</summary>
internal sealed record VoiceMood
{
    public static readonly VoiceMood Calm = new();

    private static readonly Dictionary<string, VoiceMood> moods = new()
    {
        ["calm"] = Calm,
        // Large intervals, and a slight rise at the end.
        ["joking"] = new() { Height = 1, Range = 1.5f, Pace = 0.93f, LastGlide = 1.03f },
        // Fast, with a narrow range and slightly unsteady.
        ["worried"] = new() { Height = 1, Range = 0.6f, Pace = 0.88f, Tremble = 0.014f, Unevenness = 0.16f },
        ["sad"] = new() { Height = -1, Range = 0.7f, Pace = 1.22f, LastGlide = 0.78f },
        // A whisper, close and almost without reverb.
        ["close"] = new() { Height = -1, Pace = 1.1f, Softness = 1.6f, Breath = 0.35f, Room = 0.05f, Loudness = 0.8f },
        ["far"] = new() { Pace = 1.15f, Room = 0.5f, RoomSeconds = 2.4f, Highest = 1700, Loudness = 0.75f },
        // Like an old tape.
        ["recorded"] = new() { Room = 0.04f, Lowest = 420, Highest = 2600, Hiss = 0.012f },
    };

    /// <summary>In scale steps above or below the normal voice.</summary>
    public float Height { get; private init; }

    /// <summary>Scales the melody's range.</summary>
    public float Range { get; private init; } = 1;

    /// <summary>Scales the length of syllables.</summary>
    public float Pace { get; private init; } = 1;

    /// <summary>The pitch's vibrato, as a part of the pitch.</summary>
    public float Tremble { get; private init; } = 0.006f;

    /// <summary>The random variation of syllable lengths.</summary>
    public float Unevenness { get; private init; } = 0.07f;

    /// <summary>The final glide of a statement, as a factor of the pitch.</summary>
    public float LastGlide { get; private init; } = 0.84f;

    /// <summary>How quickly the overtones get weaker.</summary>
    public float Softness { get; private init; } = 1.1f;

    public float Breath { get; private init; } = 0.03f;

    /// <summary>The reverb's share and length.</summary>
    public float Room { get; private init; } = 0.16f;
    public float RoomSeconds { get; private init; } = 1;

    /// <summary>The limits of a band-pass, in hertz.</summary>
    public float Lowest { get; private init; } = 40;
    public float Highest { get; private init; } = 3000;

    public float Hiss { get; private init; }

    public float Loudness { get; private init; } = 1;

    public static VoiceMood? Named(string name) => moods.GetValueOrDefault(name);
}
