namespace Velorn.Game.FrontEnd;

/// <summary>The menu's sounds.</summary>
public sealed partial class MenuController
{
    public AudioSource m_uiAudioSource = null!;
    public AudioClip? showNewPageSound;
    public AudioClip? hidePageSound;
    public AudioClip? pressSound;
    public AudioClip? hoverSound;

    public void PlayUISound(AudioClip? clip)
    {
        if (clip != null)
            m_uiAudioSource.Play(clip);
    }

    /// <summary>No sound for a button that a page highlights itself when it opens.</summary>
    internal void TellHover()
    {
        if (MenuGate.IsOpen)
            PlayOnce(hoverSound);
    }

    internal void PlayOnce(AudioClip? clip)
    {
        if (clip != null)
            m_uiAudioSource.PlayOnce(clip);
    }
}
