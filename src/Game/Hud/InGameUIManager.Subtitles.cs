/*
 * Shows one spoken line at a time and takes it away through a delayed call to ClearSubtitle, which
 * a newer line replaces.
 */
namespace Velorn.Game.Hud;

/// <summary>The text of what is spoken, at the bottom of the screen.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject? subtitlesObj;
    public Label? subtitlesLabel;

    public void ShowSubtitle(string key, float duration, bool ignoreTimeScale, bool useHardSubs)
    {
        var text = World.Texts.Get(key);
        // Leaving here keeps an earlier line and its pending removal. Without an
        // OptionsController, subtitles count as enabled.
        if (text.Length == 0 || subtitlesLabel == null || OptionsController.Instance?.SubtitlesAreEnabled() == false)
            return;
        subtitlesLabel.Text = text;
        subtitlesObj?.SetActive(true);
        // Otherwise the removal due for the line before would cut this one short.
        CancelCalls(nameof(ClearSubtitle));
        CallLater(nameof(ClearSubtitle), duration);
    }

    public void ApplySubtitleSize()
    {
        // A size value of 0 gives 0.7 of the theme's text size, 2 gives the full size.
        if (subtitlesLabel != null)
            subtitlesLabel.FontSize = Theme.TextSize * (0.7f + 0.15f * (int)OptionsController.DesiredSubtitleSize);
    }

    public void RemoveSubtitle(bool forceInstant) => ClearSubtitle();

    public void HideSubtitles(bool instant) => subtitlesObj?.SetActive(false);

    private void ClearSubtitle()
    {
        CancelCalls(nameof(ClearSubtitle));
        subtitlesObj?.SetActive(false);
        if (subtitlesLabel != null)
            subtitlesLabel.Text = "";
    }
}
