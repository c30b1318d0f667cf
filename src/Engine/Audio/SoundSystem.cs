namespace Velorn.Engine.Audio;

/// <summary>
/// All sounds of a world. Without a device they are still played, at the speed of the frames,
/// so that code that waits for their end works.
/// </summary>
public sealed class SoundSystem
{
    /// <summary>Without requests for this long, the device counts as lost.</summary>
    private const float LongestSilence = 0.5f;

    private readonly List<AudioListener> listeners = [];
    private readonly List<AudioSource> playing = [];

    // Ending voices, for reuse.
    private readonly List<Voice> ending = [];
    private readonly Stack<Voice> spare = [];
    private readonly float[] frame = new float[(int)(Clock.LongestFrame * SoundMixer.SampleRate + 1) * 2];
    private int frameLength;
    private double owed;
    private long lastMixed;
    private float sinceLastMixed;

    internal SoundSystem() { }

    public SoundMixer Mixer { get; } = new();

    public SoundLevels Levels { get; } = new();

    /// <summary>What reaches the ears of all that plays, 0 to 1.</summary>
    public float Volume { get; set; } = 1f;

    public AudioListener? Listener => listeners.Count == 0 ? null : listeners[^1];

    /// <summary>Whether a device fetches the samples. Otherwise each frame mixes its own.</summary>
    public bool HasDevice { get; set; }

    /// <summary>The samples of the last frame, left and right in turn; empty while a device fetches them.</summary>
    public ReadOnlySpan<float> LastFrame => frame.AsSpan(0, frameLength);

    internal void Add(AudioListener listener) => listeners.Add(listener);

    internal void Remove(AudioListener listener) => listeners.Remove(listener);

    internal void Add(AudioSource source)
    {
        if (!playing.Contains(source))
            playing.Add(source);
    }

    internal Voice Lend() => spare.TryPop(out var voice) ? voice : new Voice();

    /// <summary>Returns a voice that is no longer needed. It may still fade out.</summary>
    internal void Return(Voice voice) => ending.Add(voice);

    internal void Advance(float realSeconds)
    {
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            if (playing[i].UpdateVoices(this))
                continue;
            playing.RemoveAt(i);
        }
        TidyUp();
        frameLength = 0;
        if (!DeviceListens(realSeconds))
            MixFrame(realSeconds);
    }

    /// <summary>Lets go of sources that went with their scene.</summary>
    internal void SceneEnds()
    {
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            if (!playing[i].Exists() && !playing[i].UpdateVoices(this))
                playing.RemoveAt(i);
        }
    }

    private void TidyUp()
    {
        for (var i = ending.Count - 1; i >= 0; i--)
        {
            var voice = ending[i];
            if (!voice.IsFree)
                continue;
            ending.RemoveAt(i);
            voice.Forget();
            spare.Push(voice);
        }
    }

    private bool DeviceListens(float realSeconds)
    {
        if (!HasDevice)
            return false;
        if (Mixer.MixedFrames != lastMixed)
            sinceLastMixed = 0f;
        else
            sinceLastMixed += realSeconds;
        lastMixed = Mixer.MixedFrames;
        return sinceLastMixed < LongestSilence;
    }

    private void MixFrame(float realSeconds)
    {
        owed += realSeconds * (double)SoundMixer.SampleRate;
        var frames = Math.Min((int)owed, frame.Length / 2);
        owed -= frames;
        frameLength = frames * 2;
        Mixer.Mix(frame.AsSpan(0, frameLength));
        lastMixed = Mixer.MixedFrames;
    }
}
