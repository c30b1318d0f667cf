namespace Velorn.Game.Narrative;

/// <summary>An entry on the page of found recordings. Locked until the recording was found.</summary>
public sealed class DialogSelectorController : Component
{
    /// <summary>The recording's lines.</summary>
    public string[] clips = [];

    public SceneObject? m_locked;

    /// <summary>Visible while it plays.</summary>
    public SceneObject? m_playIcon;

    public bool m_unlocked;
    public bool isPlaying;

    private static Speech Speech => Speech.Instance;

    /// <summary>Updates whether it is unlocked and whether it is playing.</summary>
    public void CheckUnlock()
    {
        ShowPlaying(Speech.IsReplaying(clips));
        m_unlocked |= GameProgress.HasRecording(clips[0]).Value;
        m_locked?.SetActive(!m_unlocked);
    }

    public void OnClick()
    {
        if (m_unlocked)
            PlayDialog();
    }

    /// <summary>Plays the recording, or stops it.</summary>
    public void PlayDialog()
    {
        if (isPlaying)
        {
            StopDialog();
            return;
        }
        Speech.SetAside();
        StopAll();
        Speech.InterruptReplay();
        ShowPlaying(true);
        Speech.Say(clips, canRepeat: true, isReplay: true);
    }

    public void StopDialog()
    {
        ShowPlaying(false);
        Speech.InterruptReplay();
    }

    /// <summary>Marks all entries as not playing.</summary>
    public static void StopAll()
    {
        foreach (var entry in World.Current.All<DialogSelectorController>(includeInactive: true))
            entry.ShowPlaying(false);
    }

    private void ShowPlaying(bool state)
    {
        isPlaying = state;
        m_playIcon?.SetActive(state);
    }
}
