namespace Velorn.Game.Hud;

/// <summary>The hint button, with the number of hints left for the current puzzle.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject ingameHintButton = null!;
    public Label hintCounterLabel = null!;
    public Sprite hintKeySprite = null!;

    public int HintsCounter { get; private set; }

    public void ShowHintButton()
    {
        if (OptionsController.hintsEnabled)
            ingameHintButton.Appear();
        else
            HideHintButton();
    }

    public void HideHintButton() => ingameHintButton.Disappear();

    public void ShowHintButtonIfAny()
    {
        UpdateHintsCounter(PuzzleHints.Instance?.Left ?? 0);
        if (HintsCounter > 0 && PuzzleHints.Instance is { IsOffered: true, IsHeldBack: false })
            ShowHintButton();
    }

    public void UpdateHintsCounter(int newVal)
    {
        HintsCounter = newVal;
        hintCounterLabel.Text = newVal.ToString();
        hintCounterLabel.Object.SetActive(newVal > 0);
    }

    /// <summary>Pauses the game and opens the help.</summary>
    public void InGameHintButtonPressed() => IMenu.Current?.PauseForHelp();
}
