namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class MusicManager
{
    public MusicContext GetCurrentContext() => m_context;
    public MusicContext GetPreviousContext() => m_previousContext;
}
