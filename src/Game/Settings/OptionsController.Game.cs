namespace Velorn.Game.Settings;

/// <summary>Subtitles, hints, and how the game is played.</summary>
public sealed partial class OptionsController
{
    public enum SubtitleSize { Tiny, Small, Standard, Large, VeryLarge }

    /// <summary>Speed-run mode: cinematics are skipped, doors are faster and lessons are left out.</summary>
    public static bool speedRunMode;

    /// <summary>Always as <see cref="speedRunMode"/>.</summary>
    public static bool disableCutscenes;

    public static bool hintsEnabled = true;
    public static SubtitleSize DesiredSubtitleSize = SubtitleSize.Standard;

    /// <summary>The crosshair is shown.</summary>
    public static bool desiredCrosshairStyle = true;

    public bool m_subtitlesEnabled = true;

    private void RestoreGameOptions()
    {
        m_subtitlesEnabled = GameSettings.Subtitles.Value;
        DesiredSubtitleSize = (SubtitleSize)GameSettings.SubtitleSize.Value;
        hintsEnabled = GameSettings.Hints.Value;
        speedRunMode = disableCutscenes = GameSettings.SpeedRun.Value;
        desiredCrosshairStyle = GameSettings.Crosshair.Value;
        Session.HidesInterface = GameSettings.ScreenshotMode.Value;
        TakeVolumes();
        InGameUIManager.Instance.ApplySubtitleSize();
        InGameUIManager.Instance.ApplyCrosshairStyle(desiredCrosshairStyle);
        InGameUIManager.Instance.UpdateScreenshotMode();
    }

    public bool SubtitlesAreEnabled() => m_subtitlesEnabled;

    public void SetSubtitles(bool state)
    {
        m_subtitlesEnabled = state;
        GameSettings.Subtitles.Value = state;
        if (!state)
            InGameUIManager.Instance.HideSubtitles(instant: true);
    }

    internal static void SetSubtitleSize(int size)
    {
        DesiredSubtitleSize = (SubtitleSize)size;
        GameSettings.SubtitleSize.Value = (int)DesiredSubtitleSize;
        InGameUIManager.Instance.ApplySubtitleSize();
    }

    public void SelectNextCrosshairStyle()
    {
        GameSettings.Crosshair.Value = desiredCrosshairStyle = !desiredCrosshairStyle;
        InGameUIManager.Instance.ApplyCrosshairStyle(desiredCrosshairStyle);
    }

    /// <summary>Hides the whole interface, for screenshots.</summary>
    public void ToggleScreenshotMode()
    {
        GameSettings.ScreenshotMode.Value = Session.HidesInterface = !Session.HidesInterface;
        InGameUIManager.Instance.UpdateScreenshotMode();
    }

    public void SetHintsFromToggle(bool value)
    {
        hintsEnabled = value;
        GameSettings.Hints.Value = value;
        if (value)
            InGameUIManager.Instance.ShowHintButtonIfAny();
        else
            InGameUIManager.Instance.HideHintButton();
    }

    /// <summary>A cinematic that may be skipped ends when the mode is switched on.</summary>
    public void SetSpeedrunModeStateFromToggle(bool value)
    {
        speedRunMode = disableCutscenes = value;
        GameSettings.SpeedRun.Value = value;
        if (value)
            Controls.Instance?.SkipCurrentCutscene();
    }
}
