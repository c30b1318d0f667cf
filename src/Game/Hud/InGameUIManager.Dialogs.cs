namespace Velorn.Game.Hud;

/// <summary>Speaks the story's lines, one after the other. Music and effects step back for them.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The first words are heard in the dark, without a subtitle.</summary>
    private const string FirstWords = "Dialog_0";

    /// <summary>Lines that were asked for once and will not be said again in this run.</summary>
    private static readonly HashSet<string> dialogsPlayed = [];

    private readonly List<(string[] Lines, float Due)> delayedDialogs = [];

    /// <summary>Speaks the dialogs.</summary>
    public AudioSource? dialogController;

    /// <summary>Names of voices that wait for their turn.</summary>
    public List<string> dialogsQueue = [];

    public bool lastInGameDialogWasPlaying;

    private bool isLoweringSound;

    /// <summary>A name is both the voice's and the subtitle's.</summary>
    public void PlayDialog(string[] clipNames, float delay, bool canRepeat, bool interrupt, bool isReplay, bool useHardSubs,
        List<string>? hardSubs)
    {
        var lines = canRepeat ? clipNames : [.. clipNames.Where(dialogsPlayed.Add)];
        if (interrupt)
        {
            StopSpeaking();
            delayedDialogs.Clear();
        }
        if (delay > 0)
            delayedDialogs.Add((lines, Time.Now + delay));
        else
            dialogsQueue.AddRange(lines);
    }

    public void PauseDialog(bool state)
    {
        if (state)
        {
            dialogController?.Pause();
            return;
        }
        dialogController?.Resume();
        subtitlesObj?.SetActive(subtitlesLabel is { Text.Length: > 0 });
    }

    public void RestoreInGameDialogsList() { }

    /// <summary>What was asked for later is still said: a new level asks before its interface is ready.</summary>
    private void StopSpeaking()
    {
        dialogController?.Stop();
        dialogsQueue.Clear();
        ClearSubtitle();
    }

    private void StepDialogs()
    {
        for (var i = delayedDialogs.Count - 1; i >= 0; i--)
        {
            if (delayedDialogs[i].Due > Time.Now)
                continue;
            dialogsQueue.AddRange(delayedDialogs[i].Lines);
            delayedDialogs.RemoveAt(i);
        }
        if (!sceneIsLoaded || dialogController is not { IsPlaying: false, IsPaused: false } || Controls.Instance is { pause: true })
            return;
        while (dialogsQueue.Count > 0)
        {
            var line = dialogsQueue[0];
            dialogsQueue.RemoveAt(0);
            if (DialogHolder.Instance?.Find(line) is not { } voice)
                continue;
            Speak(line, voice);
            return;
        }
        RestoreSound();
    }

    private void Speak(string line, AudioClip voice)
    {
        dialogController!.Play(voice);
        if (line != FirstWords)
            ShowSubtitle(line, voice.Length, false, false);
        if (isLoweringSound || !m_reduceVolumeDuringDialogs || OptionsController.currentDialogVolumeSliderVal <= 0.02f
            || Controls.Instance is not { m_currentReduceMusicRoutine: null } player)
            return;
        isLoweringSound = true;
        var level = MenuController.GetAttenuationFromSlider(0.3f);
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
