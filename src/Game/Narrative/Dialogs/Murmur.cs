using System.Globalization;
using System.Text;

namespace Velorn.Game.Narrative;

/// <summary>
/// Converts a line of text into sung syllables. The melody follows the sentence: it falls in a statement, rises in a question,
/// is held at a comma, and stresses long words. Similar sentences vary by a random seed, which depends on the text
/// only.
/// </summary>
internal sealed class Murmur
{
    private const float FirstSound = 0.05f, BetweenWords = 0.035f, Comma = 0.16f, FullStop = 0.38f, Trailing = 0.55f;

    /// <summary>The notes, from D minor without its sixth, so that the voice fits the music.</summary>
    private static readonly float[] notes = [110, 130.81f, 146.83f, 164.81f, 174.61f, 196, 220, 261.63f, 293.66f, 329.63f];

    /// <summary>The index of G3, the middle of a sentence.</summary>
    private const int Middle = 5;

    private const string Vowels = "aeiouy";
    private const string Cyrillic = "аеёиоуыэюяіїє", CyrillicSounds = "aeeiouieuaiie";

    private readonly List<Syllable> syllables = [];
    private readonly VoiceMood mood;
    private readonly Random chance;
    private float time = FirstSound;

    private Murmur(string text, VoiceMood mood)
    {
        this.mood = mood;
        chance = new Random(SeedOf(text));
        foreach (var sentence in Sentences(text))
            Say(sentence);
        Seconds = time;
    }

    public IReadOnlyList<Syllable> Syllables => syllables;

    /// <summary>The time until the last syllable ends.</summary>
    public float Seconds { get; }

    public static Murmur Of(string text, VoiceMood mood) => new(text, mood);

    /// <summary>Splits at punctuation marks. Each piece comes with the mark that ends it; three dots count as one.</summary>
    private static IEnumerable<(string Words, char End)> Sentences(string text)
    {
        var words = new StringBuilder();
        foreach (var letter in Plain(text).Replace("...", "…"))
        {
            var mark = letter switch
            {
                ',' or ';' or ':' or '–' or '—' or '、' or '，' => ',',
                '。' => '.',
                '？' => '?',
                '！' => '!',
                _ => letter,
            };
            if (mark is not (',' or '.' or '?' or '!' or '…'))
            {
                words.Append(letter);
                continue;
            }
            if (words.ToString().Any(char.IsLetterOrDigit))
                yield return (words.ToString(), mark);
            words.Clear();
        }
        if (words.ToString().Any(char.IsLetterOrDigit))
            yield return (words.ToString(), '.');
    }

    private void Say((string Words, char End) sentence)
    {
        var words = sentence.Words.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Sounds).Where(word => word.Count > 0).ToList();
        var count = words.Sum(word => word.Count);
        var spoken = 0;
        foreach (var word in words)
        {
            for (var i = 0; i < word.Count; i++)
            {
                var isLeanedOn = i == 0 && word.Count > 1;
                Say(word[i], spoken / MathF.Max(1, count - 1), isLeanedOn, ++spoken == count ? sentence.End : ' ');
            }
            time += BetweenWords * mood.Pace;
        }
        time += mood.Pace * sentence.End switch { ',' => Comma, '…' => Trailing, _ => FullStop };
    }

    private void Say((char Vowel, int Length, Onset Onset) sound, float part, bool isLeanedOn, char end)
    {
        var step = Middle + mood.Height + mood.Range * (Contour(part, end) + (isLeanedOn ? 0.8f : 0) + chance.NextSingle() * 2.4f - 1.2f);
        var pitch = notes[Math.Clamp((int)MathF.Round(step), 0, notes.Length - 1)];
        var glide = end switch { ' ' => 0.985f, ',' => 1.05f, '?' => 1.14f, '!' => 0.9f, '…' => 0.94f, _ => mood.LastGlide };
        var length = mood.Pace * (0.13f + 0.03f * sound.Length + (isLeanedOn ? 0.025f : 0))
            * (1 + mood.Unevenness * (chance.NextSingle() * 2 - 1));
        var held = end switch { ' ' => 1.25f, '…' => 2.2f, _ => 1.6f };
        syllables.Add(new Syllable(time, length * held, sound.Vowel, sound.Onset, pitch, pitch * glide, 0.75f + 0.25f * chance.NextSingle()));
        time += length * (end == ' ' ? 0.92f : held * 0.8f);
    }

    /// <summary>The melody's height at that part of a sentence, in steps above the middle.</summary>
    private static float Contour(float part, char end) => end switch
    {
        '?' => 2,
        ',' => 1,
        _ => 1.2f - 2.7f * part - (part < 0.1f ? 0.7f : 0),
    };

    private static List<(char Vowel, int Length, Onset Onset)> Sounds(string word)
    {
        var sounds = new List<(char, int, Onset)>();
        var before = ' ';
        for (var i = 0; i < word.Length; i++)
        {
            var letter = char.ToLowerInvariant(word[i]);
            if (VowelOf(letter) is { } vowel)
            {
                var length = 1;
                while (i + 1 < word.Length && letter <= 'z' && Vowels.Contains(char.ToLowerInvariant(word[i + 1])))
                    (i, length) = (i + 1, length + 1);
                sounds.Add((vowel, length, OnsetOf(before)));
                before = ' ';
            }
            else if (char.IsLetter(letter))
            {
                before = letter;
            }
        }
        if (sounds.Count == 0 && word.Any(char.IsLetterOrDigit))
            sounds.Add(('e', 1, OnsetOf(char.ToLowerInvariant(word[0]))));
        // A final e is silent.
        else if (sounds.Count > 1 && word[^1] == 'e' && word[^2] is not 'e')
            sounds.RemoveAt(sounds.Count - 1);
        return sounds;
    }

    private static char? VowelOf(char letter)
    {
        if (Vowels.Contains(letter))
            return letter;
        if (Cyrillic.IndexOf(letter) is var at and >= 0)
            return CyrillicSounds[at];
        // Characters that stand for a whole syllable.
        return letter >= '\u3040' ? Vowels[letter % Vowels.Length] : null;
    }

    private static Onset OnsetOf(char consonant) => consonant switch
    {
        'm' or 'n' or 'l' or 'r' or 'w' or 'v' or 'j' => Onset.Hum,
        's' or 'f' or 'h' or 'z' or 'x' or 'c' => Onset.Hiss,
        >= 'a' and <= 'z' => Onset.Stop,
        _ => Onset.Open,
    };

    /// <summary>Removes accents.</summary>
    private static string Plain(string text) => string.Concat(text.Normalize(NormalizationForm.FormD)
        .Where(letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark)).Normalize(NormalizationForm.FormC);

    /// <summary>Not string.GetHashCode, which differs in each run.</summary>
    private static int SeedOf(string text)
    {
        var seed = 17u;
        foreach (var letter in text)
            seed = (seed ^ letter) * 16777619;
        return (int)(seed & int.MaxValue);
    }
}
