namespace Velorn.Game.Hud;

/// <summary>The hint button, with the number of hints that are left for the present puzzle.</summary>
public sealed partial class InGameUIManager
{
    public bool HintButtonDisplayed { get; private set; }

    public int HintsCounter { get; private set; }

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
