namespace Velorn.Game.Hud;

/// <summary>The words on black at the start of a new game, and at the end of the story.</summary>
public sealed partial class InGameUIManager
{
    public Panel introTextPanel = null!;
    public SoftText introWords = null!;

    public bool IntroTextDisplayed => introTextPanel.Object.Active;

    public void ShowIntroText()
    {
        HideAllNotifications();
        HideAllTutorials();
        ForceHideObjective(true);
        ShowHealthBar(false, true);
        WriteOnBlack(SecondRun.KeyOf(FirstWords));
    }

    /// <summary>For whoever still wonders whether that was all.</summary>
    public void ShowLastWords() => WriteOnBlack("TheEnd");

    private void WriteOnBlack(string key)
    {
        introWords.Text = Utils.GetLoc(key);
        introTextPanel.Object.Appear(1);
    }

    public void HideIntroText() => introTextPanel.Object.Disappear(0.5f);
}
