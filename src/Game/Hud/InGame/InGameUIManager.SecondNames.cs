namespace Velorn.Game.Hud;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class InGameUIManager
{
    // Bars
    public bool IsHealthbarDisplayed() => healthBarDisplayed;

    // InteractionSign
    public bool HasInteractionObjectHovered() => prompt.panel.Active && prompt.Thing.Exists();
    public Vector3 GetInteractionSignOffset() => PromptPlace.OffsetOf(prompt.Thing);
    public SceneObject? GetCurrentInteractionObject() => prompt.Thing;

    // KineBands
    public void ShowKineBands() => ShowKineBands(false);

    // Objectives
    public string GetCurrentObjective() => tasks.Current!;

    // Respawning
    public bool RespawnHintDisplayed => respawnHintPanel.Object.Active;

    // Saving
    public bool GetSavingIconState() => saveIconObject.ActiveInHierarchy;

    // Subtitles
    public void ShowHardSubtitle(string _finalText, float duration, bool ignoreTimeScale) => subtitles.Show(_finalText, duration, ignoreTimeScale);
    public void InverseSubtitles() => subtitles.AreInverse = true;
    public void RestoreSubtitles() => subtitles.AreInverse = false;
    public void CancelAllCurrentSubtitles() => subtitles.Keep();

    // Tutorials
    public bool HasATutorialDisplayed() => m_currentTutorials.Count > 0;

    // View
    public void HideSafeArea() => UpdateSafeAreaMarker();
}
