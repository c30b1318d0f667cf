namespace Velorn.Game.Narrative;

/// <summary>Four delay lines that feed each other, with a low-pass.</summary>
internal static class Reverb
{
    private static readonly int[] lengths = [691, 853, 1031, 1301];

    /// <param name="heard">The reverb's share, from 0 to 1.</param>
    /// <param name="seconds">The time until it has faded.</param>
    public static float[] Around(float[] voice, float heard, float seconds)
    {
        var lines = Array.ConvertAll(lengths, length => new float[length]);
        var keeps = Array.ConvertAll(lengths, length => MathF.Pow(10, -3f * length / (seconds * MurmurSound.Rate)));
        Span<float> darkened = stackalloc float[4];
        var result = new float[voice.Length];
        for (var i = 0; i < voice.Length; i++)
        {
            var all = 0f;
            for (var line = 0; line < 4; line++)
            {
                var echo = lines[line][i % lengths[line]];
                darkened[line] += (echo - darkened[line]) * 0.5f;
                all += darkened[line];
            }
            for (var line = 0; line < 4; line++)
                lines[line][i % lengths[line]] = voice[i] * 0.5f + keeps[line] * (darkened[line] - all / 2);
            result[i] = voice[i] * (1 - heard) + all * heard;
        }
        return result;
    }
}
