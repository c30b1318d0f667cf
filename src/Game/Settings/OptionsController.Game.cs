namespace Velorn.Game.Settings;

/// <summary>The game tab: language, sound, subtitles, hints.</summary>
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

    private void AddGameRows(SceneObject list)
    {
        AddLanguageRow(list);
        foreach (var volume in VolumeSetting.All)
            AddVolumeRow(list, volume);
        OptionRow.AddSwitch(list, "Subtitles", () => m_subtitlesEnabled, () => SetSubtitles(!m_subtitlesEnabled));
        OptionRow.AddChoice(list, "SubtitleSize", () => "SubtitleSize_" + DesiredSubtitleSize,
            new(Enum.GetValues<SubtitleSize>().Length, () => (int)DesiredSubtitleSize, SetSubtitleSize));
        OptionRow.AddSwitch(list, "CrosshairStyle", () => desiredCrosshairStyle, SelectNextCrosshairStyle);
        OptionRow.AddSwitch(list, "Hints", () => hintsEnabled, () => SetHintsFromToggle(!hintsEnabled));
        OptionRow.AddSwitch(list, "SpeedRunMode", () => speedRunMode, () => SetSpeedrunModeStateFromToggle(!speedRunMode));
        OptionRow.AddSwitch(list, "ScreenshotMode", () => !MenuController.ScreenshotMode, ToggleScreenshotMode)
            .OfferWhen(() => FrontEnd.GameFinishedOnce() || MenuController.DebugMode);
        OptionRow.AddAction(list, "ResetSave_Title", ButtonController.Type.RESET_SAVE).OfferWhen(() => !FrontEnd.IsInPauseMenu());
    }

    private static void AddVolumeRow(SceneObject list, VolumeSetting volume) => OptionRow.AddSlider(list, volume.Slider.Key,
        () => volume.Slider.Value, value =>
        {
            volume.Slider.Value = value;
            MenuController.GetInstance()?.TryOutVolume(volume);
            TakeVolumes();
        }, () => Percent(volume.Slider.Value));

    private void RestoreGameOptions()
    {
        m_subtitlesEnabled = GameSettings.Subtitles.Value;
        DesiredSubtitleSize = (SubtitleSize)GameSettings.SubtitleSize.Value;
        hintsEnabled = GameSettings.Hints.Value;
        speedRunMode = disableCutscenes = GameSettings.SpeedRun.Value;
        desiredCrosshairStyle = GameSettings.Crosshair.Value;
        MenuController.ScreenshotMode = GameSettings.ScreenshotMode.Value;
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

    private static void SetSubtitleSize(int size)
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
        GameSettings.ScreenshotMode.Value = MenuController.ScreenshotMode = !MenuController.ScreenshotMode;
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

    private static string Percent(float part) => ValueText.Of((int)MathF.Round(part * 100));
}
