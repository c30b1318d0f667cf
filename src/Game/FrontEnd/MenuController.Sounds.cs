namespace Velorn.Game.FrontEnd;

/// <summary>Each action of the menus is heard.</summary>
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

    /// <summary>What a page hovers by itself as it appears makes no sound.</summary>
    internal void TellHover()
    {
        if (IsInputOpen)
            PlayOnce(hoverSound);
    }

    private void PlayOnce(AudioClip? clip)
    {
        if (clip != null)
            m_uiAudioSource.PlayOnce(clip);
    }
}
