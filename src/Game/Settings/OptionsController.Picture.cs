namespace Velorn.Game.Settings;

/// <summary>
/// The picture. Quality is the one choice that sets all others; whoever likes can then change single ones. The
/// resolution is that of the 3D picture inside the window: words stay sharp.
/// </summary>
public sealed partial class OptionsController
{
    /// <summary>Parts of the window's own size.</summary>
    private static readonly float[] resolutions = [1 / 3f, 0.5f, 2 / 3f, 1];

    private const int WindowScreen = 2, FullScreen = 1;

    public static int FullResolution => resolutions.Length - 1;

    /// <summary>Below it one hardly knows what one sees; that is for the player to choose.</summary>
    public const int SmallestGoodResolution = 1;

    /// <summary>Other editions light their levels anew for each step; here it stays 0.</summary>
    public static int m_lightingLevel;

    private static GraphicsQuality Picture => World.Current.Stage.Quality;

    private static int Quality => Saved("Quality_Setting", 2, PictureSteps.Qualities);

    private static int Smoothing => Saved("AntialiasingMode", 2, PictureSteps.Smoothings);

    private static int Reflections => Saved("ReflectionsProbes_Mode", 1, PictureSteps.Reflections);

    private static int Resolution => Saved("Resolution_Index", FullResolution, resolutions.Length);

    private static float Brightness => VelornSave.GetFloat("Brightness", 0.5f, true);

    private static float FieldOfView => VelornSave.GetFloat("FOV", 70, true);

    private void AddPictureRows(SceneObject list)
    {
        OptionRow.AddChoice(list, "Quality", () => "QualityLevel_" + Quality, way => SetQuality(Next(Quality, way, PictureSteps.Qualities)));
        OptionRow.AddChoice(list, "Resolution", TellResolution, way => Set("Resolution_Index", Next(Resolution, way, resolutions.Length)));
        OptionRow.AddChoice(list, "Antialiasing", () => "AntialiasingLevel_" + Smoothing, way => Set("AntialiasingMode", Next(Smoothing, way, PictureSteps.Smoothings)));
        OptionRow.AddChoice(list, "Reflections", () => "Reflections_Mode_" + Reflections, way => Set("ReflectionsProbes_Mode", Next(Reflections, way, PictureSteps.Reflections)));
        OptionRow.AddSlider(list, "Brightness", () => Brightness, value => Set("Brightness", value), () => Percent(Brightness));
        OptionRow.AddSlider(list, "FOV", () => MenuController.GetSliderFromFOV(FieldOfView),
            value => Set("FOV", MenuController.GetFOVFromSlider(value)), () => ValueText.Of(FieldOfView) + "°");
        OptionRow.AddSwitch(list, "FullScreen", () => World.Display.IsFullScreen, ToggleFullScreen);
    }

    /// <summary>Chooses a step for everything that costs time.</summary>
    public void SetQuality(int step)
    {
        VelornSave.SaveKey("Quality_Setting", step, true);
        VelornSave.SaveKey("AntialiasingMode", PictureSteps.SmoothingOf(step), true);
        VelornSave.SaveKey("ReflectionsProbes_Mode", step, true);
        ApplyQualitySettings();
    }

    public bool IsPicture(int quality, int resolution) => (Quality, Resolution) == (quality, resolution);

    public void SetResolution(int index) => Set("Resolution_Index", index);

    /// <summary>Brings the picture to what the save says.</summary>
    public void ApplyQualitySettings()
    {
        PictureSteps.SetQuality(Picture, Quality);
        PictureSteps.SetSmoothing(Picture, Smoothing);
        PictureSteps.SetReflections(Picture, Reflections);
        // The middle of the slider is the picture as it was made.
        Picture.Brightness = (Brightness - 0.5f) * 1.6f;
        World.Display.RenderScale = resolutions[Resolution];
        if (Controls.Instance is not { } player)
            return;
        player.UpdateReflectionsProbesMode(Reflections);
        player.UpdateFOV(FieldOfView);
        player.UpdateControlRects();
    }

    private void RestorePictureOptions()
    {
        ApplyQualitySettings();
        if (VelornSave.HasKey("ScreenTypeMode"))
            World.Display.IsFullScreen = VelornSave.GetInt("ScreenTypeMode", WindowScreen, true) != WindowScreen;
    }

    private void ToggleFullScreen()
    {
        World.Display.IsFullScreen = !World.Display.IsFullScreen;
        VelornSave.SaveKey("ScreenTypeMode", World.Display.IsFullScreen ? FullScreen : WindowScreen, true);
    }

    private string TellResolution()
    {
        var (width, height) = World.Display.WindowSize;
        var part = resolutions[Resolution];
        return $"{MathF.Round(width * part)} x {MathF.Round(height * part)}";
    }

    private void Set(string key, int value)
    {
        VelornSave.SaveKey(key, value, true);
        ApplyQualitySettings();
    }

    private void Set(string key, float value)
    {
        VelornSave.SaveKey(key, value, true);
        ApplyQualitySettings();
    }

    private static int Next(int step, int way, int count) => (step + way + count) % count;

    private static int Saved(string key, int untouched, int count) => Math.Clamp(VelornSave.GetInt(key, untouched, true), 0, count - 1);
}
