namespace Velorn.Game.Hud;

/// <summary>The list of objectives and the hint button.</summary>
public sealed partial class InGameUIManager
{
    private readonly List<string> activeObjectives = [];

    public bool HintButtonDisplayed { get; private set; }

    public int HintsCounter { get; private set; }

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

    public void ForceHideObjective(bool instant) { }

    public void ShowHintButton() => HintButtonDisplayed = OptionsController.hintsEnabled;

    public void HideHintButton() => HintButtonDisplayed = false;

    public void UpdateHintsCounter(int value) => HintsCounter = value;

    public void ShowHintButtonIfAny()
    {
        UpdateHintsCounter(Controls.GetCurrentHintsCounterVal());
        if (HintsCounter > 0)
            ShowHintButton();
    }
}
