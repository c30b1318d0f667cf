/*
 * Turns a line's syllables into the samples of its voice clip. Each call builds a voice of its
 * own, sings the syllables in order into one shared buffer, adds reverberation to the whole and
 * finishes it with band limits, volume and fades. The mouth position and the filter memories carry
 * over from syllable to syllable, so the order of singing matters. The noise has a fixed seed, so
 * equal input gives equal samples.
 */
namespace Velorn.Game.Narrative;

/// <summary>
/// Synthesises the syllables: a soft tone, filtered by two formants that move from vowel to vowel, with reverberation.
/// </summary>
internal sealed class MurmurSound
{
    /// <summary>
    /// Samples per second, also used by the reverb and the clip. Some filter factors and the
    /// reverb's delays are counted per sample, so another rate would change the timbre too.
    /// </summary>
    public const int Rate = 24000;

    private const int Overtones = 19;
    /// <summary>
    /// Must stay a power of two, because Sing wraps its index with a bit mask.
    /// </summary>
    private const int CycleLength = 1024;
    private const float Loudest = 0.5f;

    private readonly VoiceMood mood;
    private readonly float[] cycle = new float[CycleLength];
    private readonly Random noise = new(3);
    /// <summary>
    /// Not readonly: Tune and Pass change these structs, and on a readonly field they would only
    /// change a copy.
    /// </summary>
    private Resonance low, high, hiss;
    private Vector2 mouth = new(500, 1500);

    private MurmurSound(VoiceMood mood)
    {
        this.mood = mood;
        for (var overtone = 1; overtone <= Overtones; overtone++)
        {
            var strength = MathF.Pow(overtone, -mood.Softness);
            for (var i = 0; i < CycleLength; i++)
                cycle[i] += strength * MathF.Sin(MathF.Tau * overtone * i / CycleLength);
        }
    }

    public static float[] Of(Murmur murmur, VoiceMood mood, float seconds)
    {
        var voice = new MurmurSound(mood);
        var samples = new float[(int)(seconds * Rate)];
        foreach (var syllable in murmur.Syllables)
            voice.Sing(syllable, samples);
        samples = Reverb.Around(samples, mood.Room, mood.RoomSeconds);
        voice.Finish(samples);
        return samples;
    }

    private static Vector2 Resonances(char vowel) => vowel switch
    {
        'a' => new(750, 1200),
        'e' => new(480, 1900),
        'i' => new(320, 2300),
        'o' => new(480, 850),
        'u' => new(340, 700),
        _ => new(320, 2000),
    };

    private void Sing(Syllable sung, float[] into)
    {
        var start = (int)(sung.Start * Rate);
        // Cut at the end of the buffer; if the start lies beyond it, the count is negative and
        // nothing is sung.
        var count = Math.Min((int)(sung.Length * Rate), into.Length - start);
        var shape = Resonances(sung.Vowel);
        // A hum starts slowly, a plosive at once.
        var opening = sung.Onset switch { Onset.Hum => 0.075f, Onset.Stop => 0.018f, _ => 0.035f };
        var lowPass = 0f;
        var phase = 0f;
        for (var i = 0; i < count; i++)
        {
            var second = i / (float)Rate;
            var part = second / sung.Length;
            if ((i & 31) == 0)
            {
                // Every 32 samples the mouth covers about 6.5% of the remaining way. This also
                // runs at sample 0, so the filters are tuned before their first use.
                mouth += (shape - mouth) * (1 - MathF.Exp(-32f / Rate / 0.02f));
                low.Tune(mouth.X, 3.2f, Rate);
                high.Tune(mouth.Y, 4.5f, Rate);
            }
            var pitch = Smoothing.Lerp(sung.Pitch, sung.LastPitch, part) * (1 + mood.Tremble * MathF.Sin(MathF.Tau * 5.2f * (sung.Start + second)));
            // Summing up the phase lets the pitch glide without jumps in the wave.
            phase += pitch / Rate;
            phase -= MathF.Floor(phase);
            var breath = noise.NextSingle() * 2 - 1;
            var tone = cycle[(int)(phase * CycleLength) & (CycleLength - 1)] + mood.Breath * breath;
            lowPass += (tone - lowPass) * 0.095f;
            var sound = 0.5f * lowPass + low.Pass(tone) + 0.45f * high.Pass(tone);
            into[start + i] += sound * sung.Strength * Swell(part, second, opening);
        }
        if (sung.Onset is Onset.Hiss or Onset.Stop)
            Hiss(into, start, sung.Onset == Onset.Hiss ? 0.07f : 0.016f, sung.Onset == Onset.Hiss ? 0.035f : 0.06f);
    }

    /// <summary>
    /// After the opening it sinks from 1 to 0.8 at 60% of the syllable, then to 0 at its end.
    /// </summary>
    private static float Swell(float part, float second, float opening)
    {
        if (second < opening)
            return second / opening;
        return part < 0.6f ? 1 - 0.2f * part / 0.6f : 0.8f * (1 - part) / 0.4f;
    }

    /// <summary>The consonant before the vowel: quiet noise.</summary>
    private void Hiss(float[] into, int end, float seconds, float strength)
    {
        hiss.Tune(3400, 1, Rate);
        // Ends where the vowel starts and can't reach before the buffer: a first syllable at 0.05
        // s leaves 1200 of a hiss's 1680 samples.
        var count = Math.Min((int)(seconds * Rate), end);
        for (var i = 0; i < count; i++)
            into[end - count + i] += strength * hiss.Pass(noise.NextSingle() * 2 - 1) * MathF.Sin(MathF.PI * i / count);
    }

    private void Finish(float[] samples)
    {
        var (below, above) = (0f, 0f);
        var cutLow = 1 - MathF.Exp(-MathF.Tau * mood.Lowest / Rate);
        var cutHigh = 1 - MathF.Exp(-MathF.Tau * mood.Highest / Rate);
        // Above zero, so that silence doesn't divide by zero.
        var peak = 1e-6f;
        for (var i = 0; i < samples.Length; i++)
        {
            below += (samples[i] - below) * cutLow;
            above += (samples[i] - below - above) * cutHigh;
            samples[i] = above;
            peak = MathF.Max(peak, MathF.Abs(above));
        }
        var gain = Loudest * mood.Loudness / peak;
        var fade = Rate / 50;
        // The mood's hiss is added after the gain, so its level doesn't depend on the voice's
        // peak. Both ends fade over 480 samples, or 20 ms.
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (samples[i] * gain + mood.Hiss * (noise.NextSingle() * 2 - 1)) * MathF.Min(1, MathF.Min(i, samples.Length - 1 - i) / (float)fade);
    }

    /// <summary>A band-pass filter.</summary>
    private struct Resonance
    {
        private float step, damping, first, second;

        public void Tune(float frequency, float sharpness, int rate)
        {
            step = MathF.Tan(MathF.PI * frequency / rate);
            damping = 1 / sharpness;
        }

        public float Pass(float sample)
        {
            // Both memories survive Tune, so the filter can be retuned while it sounds.
            var band = (step * (sample - second) + first) / (1 + step * (step + damping));
            var deep = second + step * band;
            first = 2 * band - first;
            second = 2 * deep - second;
            return band * damping;
        }
    }
}
