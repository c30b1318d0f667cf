namespace Velorn.Game.Hud;

/// <summary>Spoken dialogs and their subtitles.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>Speaks the dialogs.</summary>
    public AudioSource? dialogController;

    /// <summary>Names of voices that wait for their turn.</summary>
    public List<string> dialogsQueue = [];

    public SceneObject? subtitlesObj;
    public bool lastInGameDialogWasPlaying;

    /// <summary>Speaks these lines one after the other. A name is both the voice's and the subtitle's.</summary>
    public void PlayDialog(string[] clipNames, float delay, bool canRepeat, bool interrupt, bool isReplay, bool useHardSubs,
        List<string>? hardSubs)
    {
        if (interrupt)
            dialogsQueue.Clear();
        dialogsQueue.AddRange(clipNames);
    }

    public void PauseDialog(bool state) { }

    public void RestoreInGameDialogsList() { }

    public void ShowSubtitle(string key, float duration, bool ignoreTimeScale, bool useHardSubs) { }

    public void RemoveSubtitle(bool forceInstant) { }

    public void HideSubtitles(bool instant) { }
}
