namespace Velorn.Engine.Audio;

/// <summary>A sound that the program works out once somebody wants to hear it.</summary>
internal sealed class MadeSound(int frames, int sampleRate, Func<float[]> make) : SoundFile(frames, sampleRate, 1)
{
    public override void Read(short[] target, int targetChannels, Action<int> progress)
    {
        var samples = make();
        for (var i = 0; i < target.Length; i++)
            target[i] = AudioClip.ToShort(i < samples.Length ? samples[i] : 0);
        progress(target.Length);
    }
}
