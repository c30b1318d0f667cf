namespace Velorn.Game.FrontEnd;

/// <summary>Each action of the menus is heard.</summary>
public sealed partial class MenuController
{
    public AudioSource m_uiAudioSource = null!;
    public AudioClip? showNewPageSound;
    public AudioClip? hidePageSound;
    public AudioClip? pressSound;
    public AudioClip? hoverSound;

    /// <summary>Spoken lines that all chapters share.</summary>
    public AudioClip[] commonDialogs = [];

    public void PlayUISound(AudioClip? clip)
    {
        if (clip != null)
            m_uiAudioSource.Play(clip);
    }

    public AudioClip? GetClipFromCommonList(string name) => Array.Find(commonDialogs, clip => clip.Name == name);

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
