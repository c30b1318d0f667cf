namespace Velorn.Game.Settings;

/// <summary>
/// The picture. "Quality" sets all other values, which can then be changed one by one. The
/// resolution is that of the 3D picture; the interface is always drawn sharp.
/// </summary>
public sealed partial class OptionsController
{
    private const int WindowScreen = 2, FullScreen = 1;

    /// <summary>Always 0 here; other editions have several lighting levels.</summary>
    public static int m_lightingLevel => 0;

    public static bool showsParticles => Utils.isMobilePlatform || GameSettings.Particles.Value;

    private static GraphicsQuality Picture => World.Current.Stage.Quality;

    private void ListenToPictureOptions()
    {
        foreach (var step in (Saved<int>[])[GameSettings.Quality, GameSettings.EdgeSmoothing, GameSettings.Reflections, GameSettings.Resolution])
            On(step, ApplyQualitySettings);
        On(GameSettings.Brightness, ApplyQualitySettings);
        On(GameSettings.FieldOfView, ApplyQualitySettings);
    }

    /// <summary>Sets every quality setting to a step.</summary>
    public void SetQuality(int step)
    {
        GameSettings.Quality.Value = step;
        GameSettings.EdgeSmoothing.Value = PictureSteps.SmoothingOf(step);
        GameSettings.Reflections.Value = step;
        // Few pixels may have been the game's own choice. Whoever asks for a good picture wants a sharp one.
        if (step > 0)
            GameSettings.Resolution.Value = PictureSteps.FullResolution;
    }

    /// <summary>The place on <see cref="PictureSteps.Line"/> that the settings make up; -1 when the player made up his own.</summary>
    public static int PicturePlace => (GameSettings.EdgeSmoothing.Value, GameSettings.Reflections.Value) != (PictureSteps.SmoothingOf(GameSettings.Quality.Value), GameSettings.Quality.Value)
        ? -1 : Array.FindIndex(PictureSteps.Line, one => (one.Quality, one.Resolution) == (GameSettings.Quality.Value, GameSettings.Resolution.Value));

    public void SetPicture(int place)
    {
        SetQuality(PictureSteps.Line[place].Quality);
        GameSettings.Resolution.Value = PictureSteps.Line[place].Resolution;
        // Nobody listens to the settings before their page was first opened.
        ApplyQualitySettings();
    }

    /// <summary>Applies the saved picture settings.</summary>
    public void ApplyQualitySettings()
    {
        PictureSteps.SetQuality(Picture, GameSettings.Quality.Value);
        PictureSteps.SetSmoothing(Picture, GameSettings.EdgeSmoothing.Value);
        PictureSteps.SetReflections(Picture, GameSettings.Reflections.Value);
        // The middle of the slider is the unchanged picture.
        Picture.Brightness = (GameSettings.Brightness.Value - 0.5f) * 1.6f;
        FitResolution();
        if (Controls.Instance is not { } player)
            return;
        player.UpdateReflectionsProbesMode(GameSettings.Reflections.Value);
        player.UpdateFOV(GameSettings.FieldOfView.Value);
        player.fingers.DivideScreen();
    }

    private void RestorePictureOptions()
    {
        ApplyQualitySettings();
        World.Display.Resized -= FitResolution;
        World.Display.Resized += FitResolution;
        RestoreScreen();
    }

    /// <summary>A small window takes a larger part of its pixels.</summary>
    private static void FitResolution()
    {
        var display = World.Current.Display;
        display.RenderScale = PictureSteps.ResolutionOf(GameSettings.Resolution.Value, display.WindowSize.Height);
    }

    /// <summary>
    /// The full screen or a window, as this player left it. From then on each change is kept, also by F11, so the boot scene calls it
    /// before there is a menu.
    /// </summary>
    public static void RestoreScreen()
    {
        var display = World.Current.Display;
        display.FullScreenChanged -= KeepScreen;
        if (GameSettings.ScreenType.IsSet)
            display.IsFullScreen = GameSettings.ScreenType.Value != WindowScreen;
        display.FullScreenChanged += KeepScreen;
    }

    private static void KeepScreen() => GameSettings.ScreenType.Value = World.Current.Display.IsFullScreen ? FullScreen : WindowScreen;

    internal void ToggleFullScreen() => World.Display.IsFullScreen = !World.Display.IsFullScreen;
}
