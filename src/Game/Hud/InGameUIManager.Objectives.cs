namespace Velorn.Game.Hud;

/// <summary>The list of objectives.</summary>
public sealed partial class InGameUIManager
{
    private readonly List<string> activeObjectives = [];

    public bool HasActiveObjective(string key) => activeObjectives.Contains(key);

    public void AccomplishObjectiveEntry(string key, float delay, bool removeFromListNow)
    {
        if (removeFromListNow)
            activeObjectives.Remove(key);
    }

    public void DisplayObjective(string objectiveKey, bool accomplished, bool accomplishAllPrevious, string keyToAccomplish,
        float newObjectiveDurationOverride, bool cancelAllPrevious, string keyToCancel)
    {
        if (accomplishAllPrevious || cancelAllPrevious)
            activeObjectives.Clear();
        activeObjectives.Remove(keyToAccomplish);
        activeObjectives.Remove(keyToCancel);
        if (!accomplished && !HasActiveObjective(objectiveKey))
            activeObjectives.Add(objectiveKey);
    }

    public void ShowAllObjectiveEntries(float delay, float duration) { }

    /// <summary>Brings the lines that are still open onto the screen, or takes them away.</summary>
    public void ShowCurrentObjective(bool state) { }

    public void ForceHideObjective(bool instant) { }

    /// <summary>No objective is left, and nothing of them shows.</summary>
    private void ResetObjectives() => activeObjectives.Clear();

    /// <summary>The markers show while the player could go where they point.</summary>
    private void StepObjectiveMarkers() { }
}
