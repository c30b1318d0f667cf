namespace Velorn.Game.Hud;

/// <summary>The intro text on black at the start of a new game.</summary>
public sealed partial class InGameUIManager
{
    public Panel introTextPanel = null!;

    public bool IntroTextDisplayed => introTextPanel.Object.Active;

    public void ShowIntroText()
    {
        HideAllNotifications();
        HideAllTutorials();
        ForceHideObjective(true);
        ShowHealthBar(false, true);
        introTextPanel.Object.GetInChildren<LocalisedLabel>(includeInactive: true)!.Key = SecondRun.KeyOf(FirstWords);
        introTextPanel.Object.Appear(1);
    }

    public void HideIntroText() => introTextPanel.Object.Disappear(0.5f);
}
