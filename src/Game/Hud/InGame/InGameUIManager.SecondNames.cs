namespace Velorn.Game.Hud;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class InGameUIManager
{
    // Bars
    public bool IsHealthbarDisplayed() => healthBarDisplayed;

    // KineBands
    public void ShowKineBands() => ShowKineBands(false);

    // Notices
    /// <summary>If it does, it also shows again in a pause.</summary>
    public bool ShouldDisplayNotificationOverMainMenu(NotificationType _type)
    {
        var belongsThere = Notices.BelongsOverMenus(_type);
        notices.panel.Enabled |= belongsThere;
        return belongsThere;
    }

    public static int GetTotalGameRecs() => Recording.InWholeGame;

    // Prompt
    public bool HasInteractionObjectHovered() => prompt.panel.Active && prompt.Thing.Exists();
    public Vector3 GetInteractionSignOffset() => PromptPlace.OffsetOf(prompt.Thing);
    public SceneObject? GetCurrentInteractionObject() => prompt.Thing;
    public void RefreshInteractionSign() => prompt.RefreshKey();

    // Respawning
    public bool RespawnHintDisplayed => respawnHintPanel.Object.Active;

    // Saving
    public bool GetSavingIconState() => saveIconObject.ActiveInHierarchy;

    // Speech
    public IReadOnlyList<string> dialogsQueue => speech.Queue;
    public void StopPlayingCurrentDialog() => speech.StopLine();
    public void StopReplayMode(float delay) => speech.EndReplayIn(delay);
    public void SaveInGameDialogsList() => speech.SetAside();

    // Subtitles
    public SceneObject subtitlesObj => subtitles.panel;
    public void ShowHardSubtitle(string _finalText, float duration, bool ignoreTimeScale) => subtitles.Show(_finalText, duration, ignoreTimeScale);
    public void UpdateSubtitleLanguage() => subtitles.RefreshText();
    public void InverseSubtitles() => subtitles.AreInverse = true;
    public void RestoreSubtitles() => subtitles.AreInverse = false;
    public void CancelAllCurrentSubtitles() => subtitles.Keep();

    // TaskList
    /// <summary>Two of these have no effect: the tasks before are always ticked off, and a line always stands for the usual time.</summary>
    public void DisplayObjective(string objectiveKey, bool accomplished, bool accomplishAllPrevious, string keyToAccomplish,
        float newObjectiveDurationOverride, bool cancelAllPrevious, string keyToCancel) =>
        tasks.Tell(objectiveKey, accomplished, keyToAccomplish, cancelAllPrevious, keyToCancel);

    public string GetCurrentObjective() => tasks.Current!;
    public bool HasAtLeastOneObjectiveVisible() => tasks.IsAnyVisible;
    public void UpdateObjectivesLanguage() => tasks.RefreshTexts();
    public void DestroyAllObjectiveMarkers() => taskMarkers.RemoveAll();

    // Tutorials
    public bool HasATutorialDisplayed() => m_currentTutorials.Count > 0;

    // View
    public void HideSafeArea() => UpdateSafeAreaMarker();
}
