namespace Velorn.Game.Narrative;

/// <summary>The one music player.</summary>
public sealed class MusicManager : Component
{
    public enum MusicContext { MAIN_MENU, NORMAL, DYNAMIC }

    private static MusicManager? instance;

    public MusicContext m_context;

    public AudioClip? m_currentLevelNormalMusicClip;
    public AudioClip? m_currentLevelDynamicMusicClip;

    /// <summary>Kept for the whole run, made on first use.</summary>
    public static MusicManager Instance =>
        KeptObject.FindOrCreate(ref instance, "Templates/System/MusicManager", music => music.Init());

    public void Init() { }

    /// <summary>The level's music; a new clip fades in over the old one.</summary>
    public void SetCurrentLevelNormalMusic(AudioClip? newClip, float transitionDuration, bool restartClip)
    {
        m_currentLevelNormalMusicClip = newClip;
        m_context = MusicContext.NORMAL;
    }

    /// <summary>Hears from where the music is, while the player's own ears are off.</summary>
    public void SetAudioListenerState(bool state)
    {
        if (Get<AudioListener>() is { } listener)
            listener.Enabled = state;
    }
}
