namespace Velorn.Game.Narrative;

/// <summary>
/// The dialogs' voice. It is generated from the texts by key, so a line only has to be written among the texts:
/// <code>
/// Arrival1 = You came all this way.
/// Arrival1_Mood = joking
/// </code>
/// The mood is optional: see <see cref="VoiceMood"/>.
/// </summary>
public static class DialogHolder
{
    private const string MoodSuffix = "_Mood";

    /// <summary>The least time for reading a line, in seconds.</summary>
    private const float ReadingAtLeast = 1.4f, ReadingPerLetter = 0.052f;

    /// <summary>Seconds of reverberation after the last syllable.</summary>
    private const float Echo = 0.6f;

    private static Localisation Texts => World.Current.Texts;

    public static bool HasDialog(string name) => Texts.Has(name);

    /// <summary>
    /// All lines of that name, numbered from 1: "Recording1_" gives "Recording1_1", "Recording1_2". Always contains the first
    /// one, even without a text, because recordings are identified by it.
    /// </summary>
    public static string[] LinesOf(string name) =>
        [name + 1, .. Enumerable.Range(2, 8).Select(number => name + number).TakeWhile(HasDialog)];

    /// <summary>The clip of a line, at least as long as it takes to read; null if there is no text.</summary>
    public static AudioClip? GetClip(string name)
    {
        if (!HasDialog(name))
            return null;
        var said = SecondRun.KeyOf(name);
        var text = Texts.Get(said);
        var mood = MoodOf(said);
        var murmur = Murmur.Of(text, mood);
        var seconds = MathF.Max(murmur.Seconds + Echo, ReadingAtLeast + text.Length * ReadingPerLetter);
        return AudioClip.Make(name, seconds, MurmurSound.Rate, () => MurmurSound.Of(murmur, mood, seconds));
    }

    private static VoiceMood MoodOf(string name)
    {
        if (!Texts.Has(name + MoodSuffix))
            return name.StartsWith(nameof(Recording), StringComparison.Ordinal) ? VoiceMood.Named("recorded")! : VoiceMood.Calm;
        var mood = Texts.Get(name + MoodSuffix);
        if (VoiceMood.Named(mood) is { } known)
            return known;
        Log.Error($"{name}: nobody can speak in the mood {mood}");
        return VoiceMood.Calm;
    }
}
