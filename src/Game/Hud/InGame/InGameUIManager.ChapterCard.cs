namespace Velorn.Game.Hud;

/// <summary>The title card at a chapter's beginning.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject chapterDisplayObj = null!;
    public Label chapterTitleLabel = null!;
    public Label chapterNameLabel = null!;

    private Routine? currentChapterDisplayRoutine;

    public void ShowChapterText()
    {
        StopRoutine(currentChapterDisplayRoutine);
        // Gone before she tells anybody to look at something.
        currentChapterDisplayRoutine = StartRoutine(ShowChapterTextRoutine(0.2f, 2.2f));
    }

    public void HideChapterDispaly()
    {
        StopRoutine(currentChapterDisplayRoutine);
        currentChapterDisplayRoutine = null;
        chapterDisplayObj.Disappear(0);
    }

    public static string GetChapterTitle() => Utils.GetLoc(Journey.Current?.Level.Heading ?? "Chapter1");

    public static string GetChapterName() => Utils.GetLoc(Journey.Current?.Level.Title ?? "Chapter1_Title");

    /// <summary>It is to be read, or about to come.</summary>
    internal bool HasTitle => chapterDisplayObj.ActiveInHierarchy || currentChapterDisplayRoutine is { IsDone: false }
        || GUIController.Instance?.IsCallPending(nameof(GUIController.ShowChapterText)) == true;

    private void WriteChapterText()
    {
        chapterTitleLabel.Text = GetChapterTitle();
        chapterNameLabel.Text = GetChapterName();
    }

    private IEnumerator<Wait> ShowChapterTextRoutine(float delay, float duration)
    {
        chapterDisplayObj.Disappear(0);
        chapterTitleLabel.Object.SetActive(false);
        chapterNameLabel.Object.SetActive(false);
        for (var left = delay; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        WriteChapterText();
        var isInk = Journey.Current is { Level.BeginsInWhite: true };
        foreach (var words in (ReadOnlySpan<Label>)[chapterTitleLabel, chapterNameLabel])
            (words.Colour, words.Shadow) = isInk ? (Theme.Ink, 0) : (Theme.Bone, HudTemplate.Haze);
        chapterDisplayObj.Appear(1);
        for (var left = 0.3f; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        // Enabling them starts their typewriters.
        chapterTitleLabel.Object.SetActive(true);
        for (var left = 0.9f; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        chapterNameLabel.Object.SetActive(true);
        for (var left = duration; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        chapterDisplayObj.Disappear(1);
        currentChapterDisplayRoutine = null;
    }
}
