namespace Velorn.Game.Narrative;

/// <summary>The one music player.</summary>
public sealed class MusicManager : Component
{
    public enum MusicContext { MAIN_MENU, NORMAL, DYNAMIC }

    private static MusicManager? instance;

    public MusicContext m_context;

    /// <summary>Kept for the whole run, made on first use.</summary>
    public static MusicManager Instance =>
        KeptObject.FindOrCreate(ref instance, "Templates/System/MusicManager", music => music.Init());

    public void Init() { }
}
