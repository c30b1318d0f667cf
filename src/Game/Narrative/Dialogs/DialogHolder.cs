namespace Velorn.Game.Narrative;

/// <summary>
/// The voice of the story. It says every text of the game by its key, so a line is written once, among the texts:
/// <code>
/// Arrival1 = You came all this way.
/// Arrival1_Mood = joking
/// </code>
/// The mood may be left out: see <see cref="VoiceMood"/>.
/// </summary>
public static class DialogHolder
{
    private const string MoodSuffix = "_Mood";

    /// <summary>How long the eyes need for a line.</summary>
    private const float ReadingAtLeast = 1.4f, ReadingPerLetter = 0.052f;

    /// <summary>What the room adds after the last syllable.</summary>
    private const float Echo = 0.6f;

    private static Localisation Texts => World.Current.Texts;

    public static bool HasDialog(string name) => Texts.Has(name);

    /// <summary>
    /// All lines of that name with the numbers from 1 on: "Recording1_" gives "Recording1_1", "Recording1_2". The first
    /// is there even if nothing is written for it: things are known by it.
    /// </summary>
    public static string[] LinesOf(string name) =>
        [name + 1, .. Enumerable.Range(2, 8).Select(number => name + number).TakeWhile(HasDialog)];

    /// <summary>The clip that says a line, long enough to be read; null when nothing of that name is written.</summary>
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
