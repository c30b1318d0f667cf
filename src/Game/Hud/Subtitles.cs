namespace Velorn.Game.Hud;

/// <summary>The subtitles, and a lesson's text that stands above them.</summary>
public sealed class Subtitles(InGameUIManager hud)
{
    private const float Fade = 0.15f;

    /// <summary>As parts of the usual one. Each is plainly told from the next.</summary>
    private static readonly float[] sizes = [0.7f, 0.85f, 1, 1.25f, 1.6f];

    /// <summary>Their middle over the safe area's edge; lower while a console's page fills the screen's middle.</summary>
    internal const float Height = 116, HeightUnderPage = -14;

    /// <summary>Their lower edge is never nearer to the safe area's, or under a page never farther below it.</summary>
    private const float Foot = 40;

    private const float LessonBelow = -160, LessonHeight = 204;

    /// <summary>Of a lesson's way up. Before, it would be cut by the screen's edge, so it only appears from here on.</summary>
    private const float WholeFrom = 0.45f;

    public SceneObject panel = null!;
    public SoftText words = null!;
    public SoftText lesson = null!;

    /// <summary>The current text key, or empty.</summary>
    private string key = "";

    private float timeLeft;
    private bool ignoresTimeScale;

    /// <summary>Upside down at the upper edge, for whoever sits opposite.</summary>
    public bool AreInverse { get; set; }

    public void Show(string newKey, float duration, bool inRealTime)
    {
        var text = hud.World.Texts.Get(newKey);
        if (text.Length == 0 || OptionsController.Instance?.SubtitlesAreEnabled() == false)
            return;
        words.Text = text;
        words.IsOnWhite = hud.whitePlace.Exists();
        (key, timeLeft, ignoresTimeScale) = (newKey, duration, inRealTime);
        var isNew = !panel.Active;
        panel.SetActive(true);
        if (isNew && panel.Get<Panel>() is { } layer)
            layer.Alpha = 0;
        panel.TweenAlpha(1, Fade);
    }

    public void Hide(bool atOnce)
    {
        key = "";
        if (!panel.Active)
            return;
        if (atOnce)
            panel.SetActive(false);
        else
            panel.TweenAlpha(0, Fade).Then(() => panel.SetActive(key.Length > 0));
    }

    /// <summary>In a pause they are only out of sight.</summary>
    public void Pause(bool state) => panel.SetActive(!state && key.Length > 0);

    /// <summary>They stay until the next line.</summary>
    public void Keep() => timeLeft = float.PositiveInfinity;

    public void ApplySize() => words.FontSize = lesson.FontSize = Theme.TextSize * sizes[(int)OptionsController.DesiredSubtitleSize];

    /// <summary>Called after the language was changed.</summary>
    public void RefreshText()
    {
        if (key.Length > 0)
            words.Text = hud.World.Texts.Get(key);
    }

    /// <param name="place">0 is below the screen, 1 is fully visible.</param>
    public void ShowLesson(string text, float place)
    {
        lesson.Object.SetActive(place > 0);
        if (place <= 0)
            return;
        if (lesson.Text != text)
            lesson.Text = text;
        var risen = Easing.Apply(Ease.Out, place);
        var over = panel.Active ? panel.LocalPosition.Y + (words.label.TextSize.Y + lesson.label.TextSize.Y) / 2 : 0;
        lesson.Object.LocalPosition = new Vector3(0, float.Lerp(LessonBelow, MathF.Max(LessonHeight, over), risen), 0);
        lesson.Object.Get<Panel>()?.Alpha = Math.Clamp((risen - WholeFrom) / (1 - WholeFrom), 0, 1);
    }

    /// <summary>A text stays as long as the voice goes on, or until the next line replaces it.</summary>
    public void Step(bool voiceIsPaused, bool voiceGoesOn)
    {
        // Whoever walks out of the white goes on reading.
        if (words.IsOnWhite != hud.whitePlace.Exists())
            words.IsOnWhite = hud.whitePlace.Exists();
        Place();
        if (key.Length == 0 || voiceIsPaused)
            return;
        timeLeft -= ignoresTimeScale ? hud.World.Time.RealDelta : hud.World.Time.Delta;
        if (timeLeft <= 0 && !voiceGoesOn)
            Hide(atOnce: false);
    }

    private void Place()
    {
        var (height, foot) = PlayerControl.Instance is { IsInMiniGame: true } ? (HeightUnderPage, -Foot) : (Height, Foot);
        // Many large lines need more room, and take it above.
        height = MathF.Max(height, foot + words.label.TextSize.Y / 2);
        // The opposite edge is as far above the middle as this one is below.
        panel.LocalPosition = new Vector3(0, AreInverse ? -2 * panel.Parent!.LocalPosition.Y - height : height, 0);
        panel.LocalAngles = new Vector3(0, 0, AreInverse ? 180 : 0);
    }
}
