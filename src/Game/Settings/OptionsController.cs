namespace Velorn.Game.Settings;

/// <summary>The settings page, and the options that the whole game reads.</summary>
public sealed partial class OptionsController : Component
{
    private static OptionsController? instance;

    public static bool speedRunMode;
    public static bool disableCutscenes;
    public static bool autoAim;
    public static bool useLookSmoothing = true;
    public static bool hintsEnabled = true;

    /// <summary>0 is the lowest.</summary>
    public static int m_lightingLevel;

    public static float aimingSensitivityMultiplier = 0.6f;
    public static float currentDialogVolumeSliderVal = 1;
    public static float currentMusicVolumeSliderVal = 1;
    public static bool VibrationEnabled = true;

    /// <summary>Allows the four-finger gesture for developers.</summary>
    public static bool authorizeDebugModeInGame;

    public bool m_invertX;
    public bool m_invertY;

    /// <summary>The panel for keys and gamepad buttons.</summary>
    public SceneObject? m_controlCustomizationPC;

    /// <summary>The page, or none.</summary>
    public static OptionsController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    public void CheckInversionAxes()
    {
        m_invertX = VelornSave.GetBool("Invert_X_Enabled", false, true);
        m_invertY = VelornSave.GetBool("Invert_Y_Enabled", false, true);
    }

    public static void CheckCrouchToggleType() { }

    public static void CheckSprintToggleType() { }

    public static void CheckSmoothingOption() => useLookSmoothing = VelornSave.GetBool("Look_Smoothing", true, true);

    public void ToggleJoystickCameraType()
    {
        var isSticky = Controls.cameraJoystickType != Controls.CameraJoystickType.STICKY;
        Controls.cameraJoystickType = isSticky ? Controls.CameraJoystickType.STICKY : Controls.CameraJoystickType.DRAG;
        VelornSave.SaveKey("Sticky_Camera_Joystick", isSticky, true);
    }

    public void ToggleDebugModeOption(bool state)
    {
        authorizeDebugModeInGame = state;
        if (!state)
            return;
        MenuController.SetXMasUnlocked(true);
        MenuController.SetHalloweenUnlocked(true);
    }

    /// <summary>Passes the saved graphics settings on to a running level.</summary>
    public void ApplyQualitySettings()
    {
        Controls.UpdateAntialiasing(VelornSave.GetInt("AntialiasingMode", 1, true));
        Controls.UpdateMotionBlur(VelornSave.GetBool("MotionBlur_Mode", false, true));
        Controls.UpdateAmbiantOcclusion(VelornSave.GetBool("Ambiant_Occlusion", true, true));
        if (Controls.Instance is not { } player)
            return;
        player.UpdateParticlesState(VelornSave.GetBool("Particles_Mode", true, true));
        player.UpdateReflectionMode(VelornSave.GetInt("Reflections_Mode", 0, true));
        player.UpdateReflectionsProbesMode(VelornSave.GetInt("ReflectionsProbes_Mode", 2, true));
        player.UpdateControlRects();
    }

    public bool ControlsCustomizationPCDisplayed() =>
        m_controlCustomizationPC.Exists() && m_controlCustomizationPC.ActiveInHierarchy;
}
