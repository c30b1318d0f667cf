namespace Velorn.Game.Hud;

/// <summary>Recordings that the player listens to again, in the menu or while the game is paused.</summary>
public sealed partial class InGameUIManager
{
    private bool m_replayMode;

    /// <summary>A replay is over, by itself or because the player had enough.</summary>
    public event Action? ReplayEnded;

    /// <summary>Real seconds until the replay is over; below 0 while none ends.</summary>
    private float replayEndsIn = -1;

    private float? dialogVolumeBeforeReplayMode;

    /// <summary>What the story still has to say, the line that was being said first.</summary>
    private List<string>? dialogsQueueBeforeReplayRecordings;

    private void BeginReplay()
    {
        StopSpeaking();
        dialogVolumeBeforeReplayMode ??= World.Sound.Levels[SoundLevels.Voices];
        World.Sound.Levels[SoundLevels.Voices] = SoundLevels.FromSlider(0.6f);
    }

    public void StopReplayMode(float delay)
    {
        replayEndsIn = delay;
        if (delay <= 0)
            EndReplay();
    }

    public void CancelStopReplayMode() => replayEndsIn = -1;

    /// <summary>Ends a replay and forgets what it would still have played.</summary>
    public void InterruptRecording()
    {
        StopReplayMode(0);
        RemoveSubtitle(true);
        dialogsQueue = [];
    }

    /// <summary>Called before a recording is played over a paused game.</summary>
    public void SaveInGameDialogsList()
    {
        if (m_replayMode || !lastInGameDialogWasPlaying || dialogsQueueBeforeReplayRecordings != null
            || dialogController?.Clip is not { } interrupted)
            return;
        dialogsQueueBeforeReplayRecordings = dialogsQueue;
        if (!dialogsQueue.Contains(interrupted.Name))
            dialogsQueue.Insert(0, interrupted.Name);
    }

    public void RestoreInGameDialogsList()
    {
        if (dialogsQueueBeforeReplayRecordings is { Count: > 0 } waiting)
            dialogsQueue = waiting;
        dialogsQueueBeforeReplayRecordings = null;
    }

    private void StepReplay()
    {
        if (replayEndsIn < 0)
            return;
        replayEndsIn -= Time.RealDelta;
        if (replayEndsIn < 0)
            EndReplay();
    }

    private void EndReplay()
    {
        replayEndsIn = -1;
        if (!m_replayMode)
            return;
        m_replayMode = false;
        DialogSelectorController.StopAll();
        StopPlayingCurrentDialog();
        ReplayEnded?.Invoke();
        if (dialogVolumeBeforeReplayMode is { } volume)
            World.Sound.Levels[SoundLevels.Voices] = volume;
        dialogVolumeBeforeReplayMode = null;
    }
}
