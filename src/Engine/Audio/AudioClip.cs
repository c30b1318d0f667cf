namespace Velorn.Engine.Audio;

/// <summary>
/// A sound: from an ogg or wav file among the assets, or worked out by the program. A file's samples are read
/// in the background when the clip is first played, or before that with <see cref="Preload"/>; its length is
/// known at once. Music is too long to be kept as a whole: whoever plays it reads it along the way.
/// </summary>
[Shared]
public sealed class AudioClip
{
    /// <summary>Shorter clips are loaded in advance, because they must start without delay.</summary>
    private const float ShortSeconds = 3f;

    /// <summary>Longer clips are streamed.</summary>
    private const float LongSeconds = 12f;

    private static readonly Dictionary<string, WeakReference<AudioClip>> loaded = [];

    /// <summary>The task that loads short clips in advance, or null while there is no sound device.</summary>
    private static Task? readingAhead;

    private readonly Lock loading = new();
    private readonly SoundFile? file;
    private Task? reading;
    private short[] samples = [];
    private int readyFrames;

    /// <summary>A clip of finished samples, -1 to 1; two channels alternate left and right.</summary>
    public AudioClip(string name, ReadOnlySpan<float> samples, int sampleRate, int channels = 1)
        : this(name, samples.Length / channels, sampleRate, channels)
    {
        this.samples = new short[Frames * channels];
        for (var i = 0; i < this.samples.Length; i++)
            this.samples[i] = ToShort(samples[i]);
        readyFrames = Frames;
    }

    private AudioClip(string name, int frames, int sampleRate, int channels)
    {
        if (channels is not (1 or 2) || sampleRate <= 0)
            throw new ArgumentException($"Sound {name} has {channels} channels at {sampleRate} Hz");
        Name = name;
        Frames = frames;
        SampleRate = sampleRate;
        Channels = channels;
    }

    private AudioClip(string name, SoundFile file) : this(name, file.Frames, file.SampleRate, Math.Min(2, file.Channels)) =>
        this.file = file;

    /// <summary>The file's name without folder and extension.</summary>
    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length => Frames / (float)SampleRate;

    public int SampleRate { get; }

    public int Channels { get; }

    /// <summary>The number of samples in each channel.</summary>
    internal int Frames { get; }

    /// <summary>Each voice reads its own samples through a <see cref="SoundStream"/>.</summary>
    internal bool IsStreamed => Length >= LongSeconds && file is OggFile;

    /// <summary>
    /// A file among the assets ("Sounds/Door.ogg"). The same path gives the same clip. A file that is missing
    /// or damaged is logged and gives a clip without length.
    /// </summary>
    public static AudioClip Load(string path)
    {
        var fullPath = Assets.PathOf(path);
        lock (loaded)
        {
            if (loaded.TryGetValue(fullPath, out var reference) && reference.TryGetTarget(out var known))
                return known;
            var name = Path.GetFileNameWithoutExtension(path);
            AudioClip clip;
            try
            {
                clip = new AudioClip(name, SoundFile.Open(fullPath));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException)
            {
                Log.Error($"Sound {path} cannot be read: {error.Message}");
                clip = new AudioClip(name, 0, 44100, 1);
            }
            loaded[fullPath] = new WeakReference<AudioClip>(clip);
            clip.ReadAhead();
            return clip;
        }
    }

    /// <summary>From now on, short clips are loaded in advance.</summary>
    internal static void StartReadingAhead()
    {
        lock (loaded)
        {
            if (readingAhead != null)
                return;
            readingAhead = Task.CompletedTask;
            foreach (var reference in loaded.Values)
            {
                if (reference.TryGetTarget(out var clip))
                    clip.ReadAhead();
            }
        }
    }

    /// <summary>A sound worked out from its time in seconds.</summary>
    public static AudioClip Generate(string name, float seconds, Func<float, float> sampleAt, int sampleRate = 44100)
    {
        var samples = new float[(int)(seconds * sampleRate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = sampleAt(i / (float)sampleRate);
        return new AudioClip(name, samples, sampleRate);
    }

    /// <summary>A sound of known length whose samples are worked out in the background when it is first played.</summary>
    public static AudioClip Make(string name, float seconds, int sampleRate, Func<float[]> samples) =>
        new(name, new MadeSound((int)(seconds * sampleRate), sampleRate, samples));

    /// <summary>
    /// Loads the samples in the background. The task ends when all are loaded; for streamed clips there is nothing to do.
    /// </summary>
    public Task Preload()
    {
        if (file == null || IsStreamed)
            return Task.CompletedTask;
        lock (loading)
            return reading ??= Task.Run(Read);
    }

    /// <summary>Copies samples, all of them within the sound. Returns false when they are not loaded yet.</summary>
    internal bool TryCopy(int first, Span<short> target)
    {
        if (first + target.Length / Channels > Volatile.Read(ref readyFrames))
            return false;
        samples.AsSpan(first * Channels, target.Length).CopyTo(target);
        return true;
    }

    /// <summary>Only for a clip that is streamed.</summary>
    internal OggReader OpenReader() => ((OggFile)file!).OpenReader(Channels);

    internal static short ToShort(float sample) => (short)MathF.Round(Math.Clamp(sample, -1f, 1f) * short.MaxValue);

    private void ReadAhead()
    {
        if (Length <= ShortSeconds)
            readingAhead = readingAhead?.ContinueWith(_ => Preload(), TaskScheduler.Default).Unwrap();
    }

    private void Read()
    {
        samples = new short[Frames * Channels];
        try
        {
            file!.Read(samples, Channels, frames => Volatile.Write(ref readyFrames, frames));
        }
        catch (Exception error)
        {
            Log.Error($"Sound {Name} is damaged: {error.Message}");
        }
        // Unreadable parts are silent, so that nobody waits for ever.
        Volatile.Write(ref readyFrames, Frames);
    }
}
