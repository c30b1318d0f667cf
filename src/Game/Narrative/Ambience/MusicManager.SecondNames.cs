namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class MusicManager
{
    public MusicContext GetCurrentContext() => m_context;
    public MusicContext GetPreviousContext() => m_previousContext;

    public void ResumeLastMusicContext()
    {
        SourceOf(m_context).Pause();
        SourceOf(m_previousContext).Resume();
        m_context = m_previousContext;
    }

    public void ResetLevelMusic()
    {
        m_levelMusicSource.Stop();
        m_levelMusicSource.Play();
    }
}
