namespace Velorn.Game.Hud;

/// <summary>The words on black at the start of a new game, and at the end of the story.</summary>
public sealed partial class InGameUIManager
{
    public Panel introTextPanel = null!;
    public SoftText introWords = null!;

    public bool IntroTextDisplayed => introTextPanel.Object.Active;

    public void ShowIntroText()
    {
        notices.Hide();
        HideAllTutorials();
        tasks.Hide(atOnce: true);
        ShowHealthBar(false, true);
        StartRoutine(WriteFirstWords());
    }

    /// <summary>Not over the loading page, which still fades.</summary>
    private IEnumerator<Wait> WriteFirstWords()
    {
        yield return Wait.Until(() => IMenu.Current is not { ShowsLoadingPage: true });
        WriteOnBlack(SecondRun.KeyOf(Speech.FirstWords));
    }

    /// <summary>For whoever still wonders whether that was all.</summary>
    public void ShowLastWords() => WriteOnBlack("TheEnd");

    private void WriteOnBlack(string key)
    {
        introWords.Text = Utils.GetLoc(key);
        introTextPanel.Object.Appear(1);
    }

    public void HideIntroText()
    {
        StopRoutine(nameof(WriteFirstWords));
        introTextPanel.Object.Disappear(0.5f);
    }
}
