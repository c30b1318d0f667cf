namespace Velorn.Game.Hud;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class InGameUIManager
{
    // Bars
    public bool IsHealthbarDisplayed() => healthBarDisplayed;

    // KineBands
    public void ShowKineBands() => ShowKineBands(false);

    // Notices
    public bool ShouldDisplayNotificationOverMainMenu(NotificationType _type) => notices.ShowsOverMenus(_type);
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
    public string GetCurrentObjective() => tasks.Current!;
    public bool HasAtLeastOneObjectiveVisible() => tasks.IsAnyVisible;
    public void UpdateObjectivesLanguage() => tasks.RefreshTexts();
    public void DestroyAllObjectiveMarkers() => taskMarkers.RemoveAll();

    // Tutorials
    public bool HasATutorialDisplayed() => m_currentTutorials.Count > 0;

    // View
    public void HideSafeArea() => UpdateSafeAreaMarker();
}
