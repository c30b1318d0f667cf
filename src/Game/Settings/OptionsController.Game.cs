namespace Velorn.Game.Settings;

/// <summary>Language, sound, and how much the game helps and tells.</summary>
public sealed partial class OptionsController
{
    public enum SubtitleSize { Tiny, Small, Standard, Large, VeryLarge }

    /// <summary>Cinematics are skipped, doors hurry, and nobody explains anything.</summary>
    public static bool speedRunMode;

    /// <summary>Always as <see cref="speedRunMode"/>.</summary>
    public static bool disableCutscenes;

    public static bool hintsEnabled = true;
    public static SubtitleSize DesiredSubtitleSize = SubtitleSize.Standard;

    /// <summary>There is a point in the middle to aim with.</summary>
    public static bool desiredCrosshairStyle = true;

    public bool m_subtitlesEnabled = true;

    private void AddGameRows(SceneObject list)
    {
        AddLanguageRow(list);
        foreach (var volume in MenuController.Volumes)
            AddVolumeRow(list, volume);
        OptionRow.AddSwitch(list, "Subtitles", () => m_subtitlesEnabled, () => SetSubtitles(!m_subtitlesEnabled));
        OptionRow.AddChoice(list, "SubtitleSize", () => "SubtitleSize_" + DesiredSubtitleSize, SelectNextSubtitleSize);
        OptionRow.AddSwitch(list, "CrosshairStyle", () => desiredCrosshairStyle, SelectNextCrosshairStyle);
        OptionRow.AddSwitch(list, "Hints", () => hintsEnabled, () => SetHintsFromToggle(!hintsEnabled));
        OptionRow.AddSwitch(list, "SpeedRunMode", () => speedRunMode, () => SetSpeedrunModeStateFromToggle(!speedRunMode));
        OptionRow.AddSwitch(list, "ScreenshotMode", () => !MenuController.ScreenshotMode, ToggleScreenshotMode)
            .OfferWhen(() => FrontEnd.GameFinishedOnce() || MenuController.DebugMode);
        OptionRow.AddAction(list, "ResetSave_Title", ButtonController.Type.RESET_SAVE).OfferWhen(() => !FrontEnd.IsInPauseMenu());
    }

    private static void AddVolumeRow(SceneObject list, MenuController.Volume volume) => OptionRow.AddSlider(list, volume.Key,
        () => volume.Saved, value =>
        {
            VelornSave.SaveKey(volume.Key, value, true);
            MenuController.GetInstance()?.TryOutVolume(volume);
            TakeVolumes();
        }, () => Percent(volume.Saved));

    private void RestoreGameOptions()
    {
        m_subtitlesEnabled = VelornSave.GetBool("Subtitles_Enabled", true, true);
        DesiredSubtitleSize = (SubtitleSize)Math.Clamp(VelornSave.GetInt("SubSize", (int)SubtitleSize.Standard, true), 0, (int)SubtitleSize.VeryLarge);
        hintsEnabled = VelornSave.GetBool("Hints_Enabled", true, true);
        speedRunMode = disableCutscenes = VelornSave.GetBool("SpeedRunMode_Enabled", false, true);
        desiredCrosshairStyle = VelornSave.GetBool("CrosshairStyle", true, true);
        MenuController.ScreenshotMode = VelornSave.GetBool("Screenshot_Mode", false, true);
        TakeVolumes();
        InGameUIManager.Instance.ApplySubtitleSize();
        InGameUIManager.Instance.ApplyCrosshairStyle(desiredCrosshairStyle);
        InGameUIManager.Instance.UpdateScreenshotMode();
    }

    public bool SubtitlesAreEnabled() => m_subtitlesEnabled;

    public void SetSubtitles(bool state)
    {
        m_subtitlesEnabled = state;
        VelornSave.SaveKey("Subtitles_Enabled", state, true);
        if (!state)
            InGameUIManager.Instance.HideSubtitles(instant: true);
    }

    public void SelectNextSubtitleSize(int direction)
    {
        const int count = (int)SubtitleSize.VeryLarge + 1;
        DesiredSubtitleSize = (SubtitleSize)(((int)DesiredSubtitleSize + direction + count) % count);
        VelornSave.SaveKey("SubSize", (int)DesiredSubtitleSize, true);
        InGameUIManager.Instance.ApplySubtitleSize();
    }

    public void SelectNextCrosshairStyle()
    {
        VelornSave.SaveKey("CrosshairStyle", desiredCrosshairStyle = !desiredCrosshairStyle, true);
        InGameUIManager.Instance.ApplyCrosshairStyle(desiredCrosshairStyle);
    }

    /// <summary>For those who want to take pictures: nothing lies over the game.</summary>
    public void ToggleScreenshotMode()
    {
        VelornSave.SaveKey("Screenshot_Mode", MenuController.ScreenshotMode = !MenuController.ScreenshotMode, true);
        InGameUIManager.Instance.UpdateScreenshotMode();
    }

    public void SetHintsFromToggle(bool value)
    {
        hintsEnabled = value;
        VelornSave.SaveKey("Hints_Enabled", value, true);
        if (value)
            InGameUIManager.Instance.ShowHintButtonIfAny();
        else
            InGameUIManager.Instance.HideHintButton();
    }

    /// <summary>A cinematic that may be skipped ends as the mode begins.</summary>
    public void SetSpeedrunModeStateFromToggle(bool value)
    {
        speedRunMode = disableCutscenes = value;
        VelornSave.SaveKey("SpeedRunMode_Enabled", value, true);
        if (value)
            Controls.Instance?.SkipCurrentCutscene();
    }

    private static string Percent(float part) => ValueText.Of((int)MathF.Round(part * 100));
}
