namespace Velorn.Game.Settings;

/// <summary>
/// All settings, with their keys in the save and their defaults. Each is kept only here; a page may declare further ones
/// itself. What follows from a change is up to <see cref="OptionsController"/>.
/// </summary>
public static class GameSettings
{
    public const float SmallestView = 60, LargestView = 110;

    /// <summary>0 would make turning impossible.</summary>
    private const float LowestSensitivity = 0.01f;

    public static readonly Saved<string> Language = Saved.Text("Language");
    public static readonly Saved<bool> Subtitles = Saved.Switch("Subtitles_Enabled", true);
    public static readonly Saved<int> SubtitleSize = Saved.Step("SubSize", (int)OptionsController.SubtitleSize.Standard, (int)OptionsController.SubtitleSize.VeryLarge + 1);
    public static readonly Saved<bool> Crosshair = Saved.Switch("CrosshairStyle", true);
    public static readonly Saved<bool> Hints = Saved.Switch("Hints_Enabled", true);
    public static readonly Saved<bool> SpeedRun = Saved.Switch("SpeedRunMode_Enabled");

    /// <summary>Always as <see cref="SpeedRun"/>.</summary>
    public static readonly Saved<bool> SkipsCinematics = Saved.Switch("DisableCutscenes");

    /// <summary>Not read by the game; written for tools that read the save.</summary>
    public static readonly Saved<bool> ShowInterface = Saved.Switch("Show_UI", true);

    /// <summary>Hides the whole interface.</summary>
    public static readonly Saved<bool> ScreenshotMode = Saved.Switch("Screenshot_Mode");

    public static readonly Saved<float> Volume = Saved.Number("Master_Volume_Slider", 0.8f, 0, 1);

    /// <summary>A mute switch from older versions, which had no sliders.</summary>
    public static readonly Saved<bool> Sound = Saved.YesNo("Current_Sound", true);
    public static readonly Saved<int> OldVolume = Saved.Count("Volume");

    public static readonly Saved<float> MusicVolume = Saved.Number("Music_Volume_Slider", 0.4f, 0, 1);
    public static readonly Saved<float> EffectsVolume = Saved.Number("SFX_Volume_Slider", 0.5f, 0, 1);
    public static readonly Saved<float> VoicesVolume = Saved.Number("Dialogs_Volume_Slider", 0.55f, 0, 1);
    public static readonly Saved<float> InterfaceVolume = Saved.Number("UI_Volume_Slider", 0.74f, 0, 1);

    public static readonly Saved<float> SensitivityX = Saved.Number("Sensitivity_X_Value", 0.5f, LowestSensitivity, 1);
    public static readonly Saved<float> SensitivityY = Saved.Number("Sensitivity_Y_Value", 0.5f, LowestSensitivity, 1);
    public static readonly Saved<float> AimingSensitivity = Saved.Number("AimingSensitivity_Slider", 0.6f, LowestSensitivity, 1);
    public static readonly Saved<bool> InvertX = Saved.Switch("Invert_X_Enabled");
    public static readonly Saved<bool> InvertY = Saved.Switch("Invert_Y_Enabled");
    public static readonly Saved<bool> LookSmoothing = Saved.Switch("Look_Smoothing", true);

    /// <summary>Default: on, but off for players with a mouse.</summary>
    public static readonly Saved<bool> AutoAim = Saved.Switch("Taser_AutoAim", true);
    public static readonly Saved<bool> AutoShoot = Saved.Switch("Taser_AutoShoot");

    /// <summary>The finger for looking works like a stick instead of dragging.</summary>
    public static readonly Saved<bool> StickyLook = Saved.Switch("Sticky_Camera_Joystick");
    public static readonly Saved<bool> ShootButton = Saved.Switch("Taser_Control_Virtual_Button");
    public static readonly Saved<bool> LeftHanded = Saved.Switch("LeftHanded");
    public static readonly Saved<bool> StaticMoveStick = Saved.Switch("StaticMoveJoy");

    /// <summary>The way round in which the device is held: "Left" or "Right".</summary>
    public static readonly Saved<string> Orientation = Saved.Text("Device_Orientation");

    public static readonly Saved<int> Quality = Saved.Step("Quality_Setting", 2, PictureSteps.Qualities);
    public static readonly Saved<int> EdgeSmoothing = Saved.Step("AntialiasingMode", 2, PictureSteps.Smoothings);
    public static readonly Saved<int> Reflections = Saved.Step("ReflectionsProbes_Mode", 2, PictureSteps.Reflections);
    public static readonly Saved<int> Resolution = Saved.Step("Resolution_Index", PictureSteps.FullResolution, PictureSteps.Resolutions);
    public static readonly Saved<float> Brightness = Saved.Number("Brightness", 0.5f, 0, 1);

    /// <summary>Vertical, in degrees.</summary>
    public static readonly Saved<float> FieldOfView = Saved.Number("FOV", 70, SmallestView, LargestView);

    /// <summary>0 and 1 fill the screen, 2 is a window.</summary>
    public static readonly Saved<int> ScreenType = Saved.Step("ScreenTypeMode", 2, 3);
    public static readonly Saved<float> FarthestSight = Saved.Number("DesiredFarClip");
    public static readonly Saved<bool> Particles = Saved.Switch("Particles_Mode", true);

    /// <summary>The game chooses the picture that suits this computer. Off once the player has changed it himself.</summary>
    public static readonly Saved<bool> IsFitted = Saved.Switch("AutoConfig");

    /// <summary>Degrees for a slider from 0 to 1.</summary>
    public static float ViewOfSlider(float value) => MathF.Ceiling(SmallestView + (LargestView - SmallestView) * value);

    public static float SliderOfView(float degrees) => (degrees - SmallestView) / (LargestView - SmallestView);
}
