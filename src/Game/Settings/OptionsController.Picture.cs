namespace Velorn.Game.Settings;

/// <summary>
/// The picture tab. "Quality" sets all other values, which can then be changed one by one. The
/// resolution is that of the 3D picture; the interface is always drawn sharp.
/// </summary>
public sealed partial class OptionsController
{
    private const int WindowScreen = 2, FullScreen = 1;

    /// <summary>Always 0 here; other editions have several lighting levels.</summary>
    public static int m_lightingLevel;

    private static GraphicsQuality Picture => World.Current.Stage.Quality;

    private void AddPictureRows(SceneObject list)
    {
        OptionRow.AddChoice(list, "Quality", () => "QualityLevel_" + GameSettings.Quality.Value, 
            new(PictureSteps.Qualities, () => GameSettings.Quality.Value, SetQuality));
        AddSteps(list, "Resolution", GameSettings.Resolution, PictureSteps.Resolutions, TellResolution);
        AddSteps(list, "Antialiasing", GameSettings.EdgeSmoothing, PictureSteps.Smoothings, () => "AntialiasingLevel_" + GameSettings.EdgeSmoothing.Value);
        AddSteps(list, "Reflections", GameSettings.Reflections, PictureSteps.Reflections, () => "Reflections_Mode_" + GameSettings.Reflections.Value);
        OptionRow.AddSlider(list, "Brightness", () => GameSettings.Brightness.Value, value => Set(GameSettings.Brightness, value),
            () => Percent(GameSettings.Brightness.Value));
        OptionRow.AddSlider(list, "FOV", () => MenuController.GetSliderFromFOV(GameSettings.FieldOfView.Value),
            value => Set(GameSettings.FieldOfView, MenuController.GetFOVFromSlider(value)), () => ValueText.Of(GameSettings.FieldOfView.Value) + "°");
        OptionRow.AddSwitch(list, "FullScreen", () => World.Display.IsFullScreen, ToggleFullScreen);
    }

    private void AddSteps(SceneObject list, string text, Saved<int> setting, int count, Func<string> value) =>
        OptionRow.AddChoice(list, text, value, new(count, () => setting.Value, step => Set(setting, step)));

    /// <summary>Sets every quality setting to a step.</summary>
    public void SetQuality(int step)
    {
        GameSettings.Quality.Value = step;
        GameSettings.EdgeSmoothing.Value = PictureSteps.SmoothingOf(step);
        GameSettings.Reflections.Value = step;
        ApplyQualitySettings();
    }

    public bool IsPicture(int quality, int resolution) => (GameSettings.Quality.Value, GameSettings.Resolution.Value) == (quality, resolution);

    public void SetResolution(int index) => Set(GameSettings.Resolution, index);

    /// <summary>Applies the saved picture settings.</summary>
    public void ApplyQualitySettings()
    {
        PictureSteps.SetQuality(Picture, GameSettings.Quality.Value);
        PictureSteps.SetSmoothing(Picture, GameSettings.EdgeSmoothing.Value);
        PictureSteps.SetReflections(Picture, GameSettings.Reflections.Value);
        // The middle of the slider is the unchanged picture.
        Picture.Brightness = (GameSettings.Brightness.Value - 0.5f) * 1.6f;
        World.Display.RenderScale = PictureSteps.ResolutionOf(GameSettings.Resolution.Value);
        if (Controls.Instance is not { } player)
            return;
        player.UpdateReflectionsProbesMode(GameSettings.Reflections.Value);
        player.UpdateFOV(GameSettings.FieldOfView.Value);
        player.UpdateControlRects();
    }

    private void RestorePictureOptions()
    {
        ApplyQualitySettings();
        if (GameSettings.ScreenType.IsSet)
            World.Display.IsFullScreen = GameSettings.ScreenType.Value != WindowScreen;
    }

    private void ToggleFullScreen()
    {
        World.Display.IsFullScreen = !World.Display.IsFullScreen;
        GameSettings.ScreenType.Value = World.Display.IsFullScreen ? FullScreen : WindowScreen;
    }

    private string TellResolution()
    {
        var (width, height) = World.Display.WindowSize;
        var part = PictureSteps.ResolutionOf(GameSettings.Resolution.Value);
        return $"{MathF.Round(width * part)} x {MathF.Round(height * part)}";
    }

    private void Set<T>(Saved<T> setting, T value)
    {
        setting.Value = value;
        ApplyQualitySettings();
    }
}
