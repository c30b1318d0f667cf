namespace Velorn.Engine.Audio;

/// <summary>
/// Plays sounds from where its object is, or without a place. It has one clip of its own, and can play others
/// once over it. Sounds run in real time: the game's time scale does not touch them. Switching the source or
/// its object off ends them.
/// </summary>
public sealed class AudioSource : Component
{
    /// <summary>The largest panning: some of the sound always reaches the other ear.</summary>
    private const float WidestPan = 0.8f;

    /// <summary>Seconds after which a loop that is out of reach is no longer read. Somebody may walk to and fro there.</summary>
    private const float KeptReading = 5;

    [NotCopied] private readonly List<Voice> voices = [];
    [NotCopied] private Voice? own;
    [NotCopied] private float nextStart;
    [NotCopied] private float outOfReach = float.MaxValue;
    private AudioClip? clip;

    /// <summary>The source's own clip. A new one stops the old.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            StopOwn();
            clip = value;
        }
    }

    public SoundGroup Group { get; set; }

    /// <summary>0 to 1.</summary>
    public float Volume { get; set; } = 1f;

    /// <summary>Speed and height of the sound, 1 for as recorded.</summary>
    public float Pitch { get; set; } = 1f;

    /// <summary>From -1, left, to 1, right. For sounds without a place.</summary>
    public float Pan { get; set; }

    public bool Loop { get; set; }

    /// <summary>Silent, but running on.</summary>
    public bool Mute { get; set; }

    /// <summary>Plays its clip whenever the object is switched on.</summary>
    public bool PlaysOnEnable { get; set; }

    /// <summary>Whether the sound comes from the object's place, and fades with the distance.</summary>
    public bool Is3D { get; set; }

    /// <summary>Up to this distance the sound has its full volume.</summary>
    public float MinDistance { get; set; } = 1.5f;

    /// <summary>From this distance on it is inaudible.</summary>
    public float MaxDistance { get; set; } = 30f;

    /// <summary>Whether the own clip waits to be resumed.</summary>
    public bool IsPaused => own is { IsAlive: true, IsPaused: true };

    /// <summary>Whether anything of this source is running: not while it is paused.</summary>
    public bool IsPlaying
    {
        get
        {
            foreach (var voice in voices)
            {
                if (voice is { IsAlive: true, IsPaused: false })
                    return true;
            }
            return false;
        }
    }

    /// <summary>The place in the own clip, in seconds. Set while nothing plays, it is where the next play starts.</summary>
    public float PlaybackTime
    {
        get => own is { IsAlive: true } ? (float)(own.Position / own.Clip.SampleRate) : nextStart;
        set
        {
            var time = Math.Clamp(value, 0f, clip?.Length ?? 0f);
            if (own is { IsAlive: true })
                own.Position = time * own.Clip.SampleRate;
            else
                nextStart = time;
        }
    }

    public bool IsPlayingClip(AudioClip? asked)
    {
        foreach (var voice in voices)
        {
            if (voice is { IsAlive: true, IsPaused: false } && voice.Clip == asked)
                return true;
        }
        return false;
    }

    /// <summary>Plays the own clip from its beginning; a paused one goes on.</summary>
    public void Play() => PlayAfter(0f);

    /// <summary>The same after some real seconds.</summary>
    public void PlayAfter(float seconds)
    {
        if (IsPaused)
        {
            Resume();
            return;
        }
        StopOwn(keepStart: true);
        if (clip == null || !IsActiveAndEnabled)
            return;
        own = Begin(clip, 1f, seconds, nextStart);
        nextStart = 0f;
    }

    /// <summary>Takes the clip for its own and plays it.</summary>
    public void Play(AudioClip? newClip)
    {
        Clip = newClip;
        StopOwn();
        Play();
    }

    /// <summary>Plays a clip in addition to what is playing.</summary>
    public void PlayOnce(AudioClip? extra, float volume = 1f)
    {
        if (extra != null && IsActiveAndEnabled)
            Begin(extra, volume, 0f, 0f);
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Ends everything this source plays.</summary>
    public void Stop()
    {
        foreach (var voice in voices)
            voice.Stop();
        own = null;
        nextStart = 0f;
    }

    protected internal override void OnEnable()
    {
        if (PlaysOnEnable)
            Play();
    }

    protected internal override void OnDisable() => Stop();

    /// <summary>Updates the voices' volume and panning. Returns false when none is left.</summary>
    internal bool UpdateVoices(SoundSystem sound)
    {
        var (left, right) = Gains(sound);
        outOfReach = IsInReach(sound.Listener) ? 0 : outOfReach + World.Time.RealDelta;
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            if (!voice.IsAlive)
            {
                voices.RemoveAt(i);
                own = own == voice ? null : own;
                sound.Return(voice);
                continue;
            }
            voice.Left = left * voice.Volume;
            voice.Right = right * voice.Volume;
            voice.Pitch = Pitch;
            voice.MixesToMono = Is3D;
            voice.Loops = Loop && voice == own;
            voice.WaitsForSamples = sound.HasDevice;
            if (voice.Loops && outOfReach > KeptReading)
                voice.Rest();
            else if (sound.HasDevice)
                voice.Read();
            if (voice.IsNew)
            {
                voice.IsNew = false;
                sound.Mixer.Start(voice);
            }
        }
        return voices.Count > 0;
    }

    private Voice Begin(AudioClip started, float volume, float delay, float from)
    {
        var voice = World.Sound.Lend();
        voice.Begin(started, volume, (int)(MathF.Max(0f, delay) * SoundMixer.SampleRate), from * (double)started.SampleRate);
        voices.Add(voice);
        World.Sound.Add(this);
        return voice;
    }

    private void StopOwn(bool keepStart = false)
    {
        own?.Stop();
        own = null;
        if (!keepStart)
            nextStart = 0f;
    }

    private void SetPaused(bool paused)
    {
        foreach (var voice in voices)
            voice.IsPaused = paused;
    }

    private bool IsInReach(AudioListener? listener) =>
        !Is3D || listener != null && Vector3.DistanceSquared(Object.Position, listener.Object.Position) < MaxDistance * MaxDistance;

    private (float Left, float Right) Gains(SoundSystem sound)
    {
        if (Mute)
            return (0f, 0f);
        var volume = Math.Clamp(Volume, 0f, 1f) * Math.Clamp(sound.Volume, 0f, 1f) * sound.Levels.Factor(Group);
        if (!Is3D)
        {
            var pan = Math.Clamp(Pan, -1f, 1f);
            return (volume * MathF.Min(1f, 1f - pan), volume * MathF.Min(1f, 1f + pan));
        }
        if (sound.Listener is not { } listener)
            return (0f, 0f);
        var way = Object.Position - listener.Object.Position;
        var distance = way.Length();
        volume *= Attenuation(distance);
        // No panning close by, so that the sound does not jump from side to side.
        var side = distance < 1e-4f ? 0f
            : Vector3.Dot(way / distance, listener.Object.Right) * WidestPan * MathF.Min(1f, distance / MathF.Max(0.01f, MinDistance));
        return (volume * MathF.Sqrt(1f - side), volume * MathF.Sqrt(1f + side));
    }

    /// <summary>Half the volume at twice the distance, reaching 0 at the maximum distance.</summary>
    private float Attenuation(float distance)
    {
        if (distance <= MinDistance)
            return 1f;
        if (distance >= MaxDistance)
            return 0f;
        var far = (distance - MinDistance) / (MaxDistance - MinDistance);
        return MathF.Max(0.01f, MinDistance) / distance * (1f - far * far);
    }
}
