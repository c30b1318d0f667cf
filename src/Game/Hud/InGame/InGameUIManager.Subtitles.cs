namespace Velorn.Game.Hud;

/// <summary>The subtitles, visible as long as the line is spoken.</summary>
public sealed partial class InGameUIManager
{
    private const float SubtitleFade = 0.15f;

    /// <summary>As parts of the usual one. Each is plainly told from the next.</summary>
    private static readonly float[] subtitleSizes = [0.7f, 0.85f, 1, 1.25f, 1.6f];

    /// <summary>Their middle over the safe area's edge; lower while a console's page fills the screen's middle.</summary>
    internal const float SubtitleHeight = 116, SubtitleHeightUnderPage = -14;

    /// <summary>Their lower edge is never nearer to the safe area's, or under a page never farther below it.</summary>
    private const float SubtitleFoot = 40;

    public SceneObject? subtitlesObj;
    public SoftText? subtitleWords;

    /// <summary>Something in a place where all is white, once the player is there. As long as it exists, words are dark.</summary>
    public SceneObject? whitePlace;

    /// <summary>The current text key, or empty.</summary>
    private string currentSubtitleKey = "";

    private float subtitleTimeLeft;
    private bool subtitleIgnoresTimeScale;
    private bool areSubtitlesInverse;

    /// <summary>She speaks, or what she said can still be read.</summary>
    internal bool ShowsWords => IsSpeaking || subtitlesObj is { Active: true };

    public void ShowSubtitle(string key, float duration, bool ignoreTimeScale, bool _useHardSubs)
    {
        var text = World.Texts.Get(key);
        if (text.Length == 0 || subtitleWords == null || subtitlesObj is not { } panel
            || OptionsController.Instance?.SubtitlesAreEnabled() == false)
            return;
        subtitleWords.Text = text;
        subtitleWords.IsOnWhite = whitePlace.Exists();
        currentSubtitleKey = key;
        subtitleTimeLeft = duration;
        subtitleIgnoresTimeScale = ignoreTimeScale;
        var isNew = !panel.Active;
        panel.SetActive(true);
        if (isNew && panel.Get<Panel>() is { } layer)
            layer.Alpha = 0;
        panel.TweenAlpha(1, SubtitleFade);
    }

    public void ApplySubtitleSize()
    {
        var size = Theme.TextSize * subtitleSizes[(int)OptionsController.DesiredSubtitleSize];
        subtitleWords?.FontSize = size;
        lessonWords?.FontSize = size;
    }

    public void HideSubtitles(bool instant) => RemoveSubtitle(instant);

    public void RemoveSubtitle(bool _forceInstant)
    {
        currentSubtitleKey = "";
        if (subtitlesObj is not { Active: true } panel)
            return;
        if (_forceInstant)
            ShowSubtitlePanel(false);
        else
            panel.TweenAlpha(0, SubtitleFade).Then(() => ShowSubtitlePanel(currentSubtitleKey.Length > 0));
    }

    /// <summary>Called after the language was changed.</summary>
    public void UpdateSubtitleLanguage()
    {
        if (currentSubtitleKey.Length > 0)
            subtitleWords?.Text = World.Texts.Get(currentSubtitleKey);
    }

    /// <summary>A text stays until the next line replaces it.</summary>
    private void StepSubtitles()
    {
        // Whoever walks out of the white goes on reading.
        if (subtitleWords is { } words && words.IsOnWhite != whitePlace.Exists())
            words.IsOnWhite = whitePlace.Exists();
        PlaceSubtitles();
        if (currentSubtitleKey.Length == 0 || dialogController is { IsPaused: true })
            return;
        subtitleTimeLeft -= subtitleIgnoresTimeScale ? Time.RealDelta : Time.Delta;
        if (subtitleTimeLeft <= 0 && dialogsQueue.Count == 0 && !IsSpeaking)
            RemoveSubtitle(false);
    }

    private void PlaceSubtitles()
    {
        if (subtitlesObj is not { Parent: { } edge } panel)
            return;
        var (height, foot) = PlayerControl.Instance is { IsInMiniGame: true } ? (SubtitleHeightUnderPage, -SubtitleFoot) : (SubtitleHeight, SubtitleFoot);
        // Many large lines need more room, and take it above.
        height = MathF.Max(height, foot + (subtitleWords?.label.TextSize.Y ?? 0) / 2);
        // The opposite edge is as far above the middle as this one is below.
        panel.LocalPosition = new Vector3(0, areSubtitlesInverse ? -2 * edge.LocalPosition.Y - height : height, 0);
        panel.LocalAngles = new Vector3(0, 0, areSubtitlesInverse ? 180 : 0);
    }

    private void ShowSubtitlePanel(bool state) => subtitlesObj?.SetActive(state);
}
