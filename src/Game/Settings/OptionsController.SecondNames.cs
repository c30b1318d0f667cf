namespace Velorn.Game.Settings;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class OptionsController
{
    // Switches
    public void SetSubtitles(bool on) => GameSettings.Subtitles.Value = on;
    public void SetVibration(bool on) => Utils.Vibration.Value = on;
    public void SetInvertX(bool on) => GameSettings.InvertX.Value = on;
    public void SetInvertY(bool on) => GameSettings.InvertY.Value = on;
    public bool IsXInverted() => m_invertX;
    public bool IsYInverted() => m_invertY;
    public void SetSmoothingOption(bool on) => GameSettings.LookSmoothing.Value = on;
    public void SetHintsFromToggle(bool on) => GameSettings.Hints.Value = on;
    public void SetSpeedrunModeStateFromToggle(bool on) => speedRunMode = on;
    public void SetScreenshotMode(bool on) => GameSettings.ScreenshotMode.Value = on;
    public void SetScreenshotModeFromUI(bool showsInterface) => GameSettings.ScreenshotMode.Value = !showsInterface;

    // Sliders
    public void OnMasterVolumeChanged(float value) => GameSettings.Volume.Value = value;
    public void OnMusicVolumeChanged(float value) => GameSettings.MusicVolume.Value = value;
    public void OnSFXVolumeChanged(float value) => GameSettings.EffectsVolume.Value = value;
    public void OnDialogsVolumeChanged(float value) => GameSettings.VoicesVolume.Value = value;
    public void OnUIVolumeChanged(float value) => GameSettings.InterfaceVolume.Value = value;
    public void OnSensitivityXChanged(float value) => GameSettings.SensitivityX.Value = value;
    public void OnSensitivityYChanged(float value) => GameSettings.SensitivityY.Value = value;
    public void OnAimingSensitivityChanged(float value) => GameSettings.AimingSensitivity.Value = value;
    public void OnBrightnessValueChanged(float value) => GameSettings.Brightness.Value = value;

    // Steps: after the last, the first is next.
    public void SelectNextSubtitleSize() => Next(GameSettings.SubtitleSize, (int)SubtitleSize.VeryLarge + 1);
    public void SelectNextQualityMode() => SetQuality((GameSettings.Quality.Value + 1) % PictureSteps.Qualities);
    public void SelectNextAAMode() => Next(GameSettings.EdgeSmoothing, PictureSteps.Smoothings);
    public void SelectNextReflectionProbeMode() => Next(GameSettings.Reflections, PictureSteps.Reflections);
    public void SelectNextResolution() => Next(GameSettings.Resolution, PictureSteps.Resolutions);
    public void SelectNextScreenType() => ToggleFullScreen();

    private static void Next(Saved<int> setting, int count) => setting.Value = (setting.Value + 1) % count;
}
