namespace Velorn.Game.Settings;

/// <summary>One step on in a setting. After the last it begins again.</summary>
public sealed partial class OptionsController
{
    public void SelectNextSubtitleSize() => Next(GameSettings.SubtitleSize, (int)SubtitleSize.VeryLarge + 1);
    public void SelectNextQualityMode() => SetQuality((GameSettings.Quality.Value + 1) % PictureSteps.Qualities);
    public void SelectNextAAMode() => Next(GameSettings.EdgeSmoothing, PictureSteps.Smoothings);
    public void SelectNextReflectionProbeMode() => Next(GameSettings.Reflections, PictureSteps.Reflections);
    public void SelectNextResolution() => Next(GameSettings.Resolution, PictureSteps.Resolutions);
    public void SelectNextScreenType() => ToggleFullScreen();

    private static void Next(Saved<int> setting, int count) => setting.Value = (setting.Value + 1) % count;
}
