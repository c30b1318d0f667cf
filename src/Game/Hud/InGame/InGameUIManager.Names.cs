namespace Velorn.Game.Hud;

/// <summary>What others ask of the HUD, and one of its objects does.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The text key of what Tab shows: what the player was told to do last, or else the task of the place. Empty for none.</summary>
    public string CurrentTask => tasks.Current ?? placeTask.Key;

    public bool HasActiveObjective(string key) => tasks.IsActive(key);

    public void AccomplishObjectiveEntry(string key, float delay, bool removeFromListNow) => tasks.Accomplish(key, delay, removeFromListNow);
    public void CancelObjectiveEntry(string key, float delay, bool showToPlayer) => tasks.Cancel(key, delay);
    public void ShowAllObjectiveEntries(float delay, float duration) => tasks.ShowAll(delay, duration);
    public void ForceHideObjective(bool instant) => tasks.Hide(instant);
    public void CreateMarkerFor(ObjectiveController objective, ObjectiveMarkerObject place) => taskMarkers.Add(objective, place);
    public void RemoveMarkerFor(ObjectiveController objective) => taskMarkers.Remove(objective);

    public AudioSource dialogController => speech.voice;
    public bool lastInGameDialogWasPlaying { get => speech.WasInterrupted; set => speech.WasInterrupted = value; }

    public void PlayDialog(string[] clipNames, float delay = 0, bool canRepeat = false, bool interrupt = false, bool isReplay = false,
        bool useHardSubs = false, List<string>? hardSubs = null) => speech.Say(clipNames, delay, canRepeat, interrupt, isReplay);

    public void CancelPlayRequestForDialogs(string[] dialogsToCancel) => speech.Cancel(dialogsToCancel);
    public void PauseDialog(bool state) => speech.Pause(state);
    public void CancelStopReplayMode() => speech.KeepReplay();
    public void InterruptRecording() => speech.InterruptReplay();
    public void RestoreInGameDialogsList() => speech.TakeUpAgain();

    /// <summary>She speaks, or what she said can still be read.</summary>
    internal bool ShowsWords => speech.IsSpeaking || subtitles.panel.Active;

    public void ShowSubtitle(string key, float duration, bool ignoreTimeScale, bool _useHardSubs) => subtitles.Show(key, duration, ignoreTimeScale);
    public void RemoveSubtitle(bool _forceInstant) => subtitles.Hide(_forceInstant);
    public void HideSubtitles(bool instant) => subtitles.Hide(instant);
    public void ApplySubtitleSize() => subtitles.ApplySize();

    public NotificationType m_currentNotification => notices.Current;

    public void ShowNotification(NotificationType _type, NotificationColor _color, float delay, float duration, bool ignoreTimeScale = false) =>
        notices.Show(_type, _color, delay, duration, ignoreTimeScale);

    public void CancelNotifications() => notices.Cancel();
    public void HideAllNotifications() => notices.Hide();

    public SceneObject? m_interactionObjectToFollow => prompt.Thing;

    public void ShowInteractionSign(string _localizedInteractionText, string _spriteName, SceneObject _concernedObject) =>
        prompt.Show(_localizedInteractionText, _spriteName, _concernedObject);

    public void HideInteractionSign(bool isInstant = false, bool hasSound = false, bool isDone = false) => prompt.Hide(isInstant, hasSound, isDone);

    /// <summary>Hides the prompt if it belongs to that thing, which may also go together with the whole world.</summary>
    public static void HideSignOf(SceneObject thing)
    {
        if (instance.Exists() && instance.prompt.Thing == thing)
            instance.prompt.Hide(hasSound: true);
    }
}
