namespace Velorn.Game.Hud;

/// <summary>Speaks the story's lines, one after the other. Music and effects step back for them.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The first words are heard in the dark, without a subtitle.</summary>
    private const string FirstWords = "Dialog_0";

    /// <summary>Lines that were asked for once and will not be said again before the level is loaded anew.</summary>
    private static readonly List<string> dialogsPlayed = [];

    /// <summary>Requests for later, until their game second has come.</summary>
    private readonly List<(string[] Lines, bool CanRepeat, bool Interrupts, float Due)> delayedDialogs = [];

    /// <summary>Speaks the dialogs.</summary>
    public AudioSource? dialogController;

    /// <summary>Names of the lines that wait for their turn. A name is also the key of the line's text.</summary>
    public List<string> dialogsQueue = [];

    /// <summary>Somebody spoke when the game was paused.</summary>
    public bool lastInGameDialogWasPlaying;

    private bool isLoweringSound;

    private bool IsSpeaking => dialogController is { IsPlaying: true } or { IsPaused: true };

    /// <summary>Without repetition, a line that was said before ends the request: what would follow it is not said either.</summary>
    public void PlayDialog(string[] clipNames, float delay, bool canRepeat, bool interrupt, bool isReplay, bool useHardSubs,
        List<string>? hardSubs)
    {
        if (delay > 0)
        {
            if (clipNames.Length > 0)
                delayedDialogs.Add((clipNames, canRepeat, interrupt, Time.Now + delay));
            return;
        }
        if (interrupt)
            StopSpeaking();
        m_replayMode = isReplay;
        if (isReplay)
            BeginReplay();
        foreach (var line in clipNames)
        {
            if (!canRepeat)
            {
                if (dialogsPlayed.Contains(line))
                    return;
                dialogsPlayed.Add(line);
            }
            dialogsQueue.Add(line);
        }
    }

    /// <summary>Takes back what has not been said, and stops a line that is being said.</summary>
    public void CancelPlayRequestForDialogs(string[] dialogsToCancel)
    {
        if (dialogController?.Clip is { } voice && dialogsToCancel.Contains(voice.Name))
        {
            StopPlayingCurrentDialog();
            RemoveSubtitle(true);
        }
        foreach (var line in dialogsToCancel)
            dialogsQueue.Remove(line);
        delayedDialogs.RemoveAll(request => dialogsToCancel.Contains(request.Lines[0]));
    }

    public void StopPlayingCurrentDialog()
    {
        dialogController?.Stop();
        if (dialogController != null)
            dialogController.Clip = null;
    }

    public void PauseDialog(bool state)
    {
        if (state)
            dialogController?.Pause();
        else
            dialogController?.Resume();
        ShowSubtitlePanel(!state && currentSubtitleKey.Length > 0);
    }

    /// <summary>What was asked for later is still said: a new level asks before its interface is ready.</summary>
    private void StopSpeaking()
    {
        StopPlayingCurrentDialog();
        dialogsQueue = [];
        RemoveSubtitle(true);
    }

    private void StepDialogs()
    {
        TakeDueRequests();
        if (IsSpeaking)
            return;
        if (dialogsQueue.Count == 0)
        {
            RestoreSound();
            return;
        }
        var isReady = sceneIsLoaded || World.Scenes.Active.Name.Contains("Menu");
        if (!isReady || !m_replayMode && Controls.Instance is not { pause: false })
            return;
        var line = dialogsQueue[0];
        dialogsQueue.RemoveAt(0);
        if (DialogHolder.GetClip(line) is { } voice)
            Speak(line, voice);
        else
            Log.Warn($"Nothing is written for the spoken line {line}");
    }

    private void TakeDueRequests()
    {
        for (var i = 0; i < delayedDialogs.Count; i++)
        {
            var (lines, canRepeat, interrupts, due) = delayedDialogs[i];
            if (due > Time.Now)
                continue;
            delayedDialogs.RemoveAt(i--);
            PlayDialog(lines, 0, canRepeat, interrupts, false, false, null);
        }
    }

    private void Speak(string line, AudioClip voice)
    {
        dialogController!.Play(voice);
        if (line != FirstWords)
            ShowSubtitle(SecondRun.KeyOf(line), voice.Length, true, false);
        if (m_replayMode)
        {
            if (dialogsQueue.Count == 0)
                StopReplayMode(voice.Length);
            return;
        }
        if (isLoweringSound || !m_reduceVolumeDuringDialogs || OptionsController.currentDialogVolumeSliderVal <= 0.02f
            || Controls.Instance is not { } player || !player.Object.ActiveInHierarchy)
            return;
        isLoweringSound = true;
        var level = SoundLevels.FromSlider(0.3f);
        player.ReduceMusicVolume(level, 0, 1);
        player.ReduceSFXVolume(level, 0);
    }

    private void RestoreSound()
    {
        if (!isLoweringSound)
            return;
        isLoweringSound = false;
        Controls.Instance?.RestoreMusicVolume();
        Controls.Instance?.RestoreSFXVolume();
    }

    /// <summary>Silence, and no line waits. A new level may also have lines said again.</summary>
    private void ResetDialogs(bool forgetsPlayed)
    {
        StopSpeaking();
        isLoweringSound = false;
        if (!forgetsPlayed)
            return;
        delayedDialogs.Clear();
        dialogsPlayed.Clear();
    }
}
