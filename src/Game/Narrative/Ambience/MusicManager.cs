namespace Velorn.Game.Narrative;

/// <summary>
/// Plays the music: one source for each context, with slow cross-fades. Fades run in real time,
/// so they continue while the game is paused.
/// </summary>
public sealed partial class MusicManager : Component
{
    public enum MusicContext { MAIN_MENU, NORMAL, DYNAMIC }

    private static MusicManager? instance;
    private static bool veryFirstLoad = true;

    /// <summary>The listener used in the menu and while the game is paused.</summary>
    public AudioListener? m_audioListener;

    public AudioSource m_levelMusicSource = null!;
    public AudioSource m_dynamicMusicSource = null!;
    public AudioSource m_menuMusicSource = null!;

    public AudioClip? m_currentLevelMusicClip;

    /// <summary>Set by the player when a level starts.</summary>
    public AudioClip? m_currentLevelDynamicMusicClip;

    public AudioClip? m_menuMusicClip;

    public MusicContext m_context;

    private MusicContext m_previousContext;
    private Routine? m_currentSourceFadeRoutine;

    /// <summary>Created on first use and kept for the whole run.</summary>
    public static MusicManager Instance =>
        KeptObject.FindOrCreate(ref instance, "Templates/System/MusicManager", music => music.Init());

    protected override void OnCreate()
    {
        m_levelMusicSource ??= NewSource();
        m_dynamicMusicSource ??= NewSource();
        m_menuMusicSource ??= NewSource();
        stillness = Object.Add<AudioSource>(source => (source.Loop, source.Volume) = (true, 0));
    }

    protected override void OnEnable() => World.Scenes.Loaded += OnSceneLoaded;

    protected override void OnDisable() => World.Scenes.Loaded -= OnSceneLoaded;

    protected override void OnStart()
    {
        if (instance.Exists() && instance != this)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Object.KeepAcrossLoads();
        if (!veryFirstLoad)
            return;
        // In a level started without the menu, that level's music plays at once.
        if (m_context != MusicContext.MAIN_MENU)
        {
            veryFirstLoad = false;
            return;
        }
        SetAllSourcesVolumesToZero();
        m_menuMusicSource.Clip = m_menuMusicClip;
        PlayMenuMusic(3);
        veryFirstLoad = false;
    }

    public void Init()
    {
        if (Controls.Instance != null)
            SetAudioListenerState(false);
    }

    public void SetAudioListenerState(bool _newState)
    {
        if (m_audioListener.Exists())
            m_audioListener.Enabled = _newState;
    }

    public void PlayMenuMusic(float transitionDuration)
    {
        if (veryFirstLoad)
            FadeAudioSources(0, null, m_menuMusicSource, m_menuMusicClip, 1.5f, false);
        else if (m_context == MusicContext.MAIN_MENU)
            return;
        else
            FadeAudioSources(0, SourceOf(m_context), m_menuMusicSource, m_menuMusicClip, transitionDuration, false);
        Enter(MusicContext.MAIN_MENU);
    }

    /// <param name="force">Restarts with a new clip although level music is playing.</param>
    public void PlayNormalLevelMusic(float transitionDuration, bool restartClip, bool force)
    {
        if (m_context == MusicContext.NORMAL && !force)
            return;
        var previous = m_context == MusicContext.NORMAL ? null : SourceOf(m_context);
        FadeAudioSources(0, previous, m_levelMusicSource, m_currentLevelMusicClip, transitionDuration,
            restartClip || m_context == MusicContext.MAIN_MENU);
        Enter(MusicContext.NORMAL);
    }

    public void PlayDynamicMusic(float transitionDuration)
    {
        if (m_context == MusicContext.DYNAMIC)
            return;
        FadeAudioSources(0, m_levelMusicSource, m_dynamicMusicSource, m_currentLevelDynamicMusicClip, transitionDuration, false);
        Enter(MusicContext.DYNAMIC);
        m_dynamicMusicSource.PlaybackTime = 0;
    }

    public void SetCurrentLevelNormalMusic(AudioClip? _newClip, float transitionDuration, bool restartClip)
    {
        var isNew = m_levelMusicSource.Clip != _newClip;
        if (isNew)
            m_levelMusicSource.Clip = m_currentLevelMusicClip = _newClip;
        PlayNormalLevelMusic(transitionDuration, restartClip, isNew);
    }

    /// <summary>
    /// Fades the old music out, then the new one in, each over the full duration. A fade in progress is stopped; a source that
    /// was still fading out is included in the next one.
    /// </summary>
    public void FadeAudioSources(float delay, AudioSource? _sourceToFadeOut, AudioSource? _sourceToFadeIn, AudioClip? _clipToFadeIn,
        float transitionDuration, bool restartClip)
    {
        ForgetRest();
        StopRoutine(m_currentSourceFadeRoutine);
        m_currentSourceFadeRoutine =
            StartRoutine(Fade(delay, _sourceToFadeOut, _sourceToFadeIn, _clipToFadeIn, transitionDuration, restartClip));
    }

    public void SetAllSourcesVolumesToZero() =>
        m_levelMusicSource.Volume = m_dynamicMusicSource.Volume = m_menuMusicSource.Volume = 0;

    private IEnumerator<Wait> Fade(float delay, AudioSource? fadeOut, AudioSource? fadeIn, AudioClip? clip, float duration, bool restart)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        AudioSource?[] others = fadeIn.Exists() ? [fadeOut, m_levelMusicSource, m_dynamicMusicSource, m_menuMusicSource] : [fadeOut];
        var leaving = others.OfType<AudioSource>().Where(one => one.Exists() && one != fadeIn).Distinct().ToArray();
        while (Array.Exists(leaving, one => one.Volume > 0))
        {
            foreach (var one in leaving)
                one.Volume = MathF.Max(0, one.Volume - Time.RealDelta / duration);
            yield return Wait.NextFrame;
        }
        foreach (var one in leaving)
            one.Pause();
        if (!fadeIn.Exists())
            yield break;
        fadeIn.Volume = 0;
        if (fadeIn.Clip != clip)
            fadeIn.Play(clip);
        else if (!fadeIn.IsPlaying)
            fadeIn.Play();
        if (restart)
            fadeIn.PlaybackTime = 0;
        while (fadeIn.Volume < 1)
        {
            fadeIn.Volume = MathF.Min(1, fadeIn.Volume + Time.RealDelta / duration);
            yield return Wait.NextFrame;
        }
    }

    private AudioSource NewSource() => Object.Add<AudioSource>(source => (source.Group, source.Loop) = (SoundGroup.Music, true));

    private void Enter(MusicContext next)
    {
        m_previousContext = m_context;
        m_context = next;
    }

    private AudioSource SourceOf(MusicContext context) => context switch
    {
        MusicContext.NORMAL => m_levelMusicSource,
        MusicContext.DYNAMIC => m_dynamicMusicSource,
        _ => m_menuMusicSource,
    };

    private void OnSceneLoaded(SceneEntry scene) => SetAudioListenerState(scene.Index == (int)GameScene.Menu);
}
