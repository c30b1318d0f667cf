namespace Velorn.Game.Settings;

/// <summary>Looking around and aiming.</summary>
public sealed partial class OptionsController
{
    private const float LowestSensitivity = 0.01f;

    public static bool autoAim;

    /// <summary>The taser fires by itself at what it is held on.</summary>
    public static bool autoShoot;
    public static bool useLookSmoothing = true;
    public static float aimingSensitivityMultiplier = 0.6f;

    /// <summary>Allows the four-finger gesture for developers.</summary>
    public static bool authorizeDebugModeInGame;

    public bool m_invertX;
    public bool m_invertY;

    /// <summary>The panel for keys and gamepad buttons.</summary>
    public SceneObject? m_controlCustomizationPC;

    private void AddControlsRows(SceneObject list)
    {
        AddSensitivityRow(list, "Sensitivity_X_Value", 0.5f);
        AddSensitivityRow(list, "Sensitivity_Y_Value", 0.5f);
        AddSensitivityRow(list, "AimingSensitivity_Slider", 0.6f);
        OptionRow.AddSwitch(list, "InvertX", () => m_invertX, ToggleInvertX);
        OptionRow.AddSwitch(list, "InvertY", () => m_invertY, ToggleInvertY);
        OptionRow.AddSwitch(list, "LookSmoothing", () => useLookSmoothing, () => SetSmoothingOption(!useLookSmoothing));
        OptionRow.AddSwitch(list, "AutoAim", () => autoAim, () => FrontEnd.SetTaserAutoAimValue(!autoAim));
        OptionRow.AddSwitch(list, "AutoShoot", () => autoShoot, () => FrontEnd.SetTaserAutoShoot(!autoShoot));
        OptionRow.AddChoice(list, "CameraType", () => "Sticky_Camera_Joystick_" + (Controls.cameraJoystickType == Controls.CameraJoystickType.STICKY),
            _ => ToggleJoystickCameraType());
    }

    private static void AddSensitivityRow(SceneObject list, string key, float untouched) => OptionRow.AddSlider(list, key,
        () => VelornSave.GetFloat(key, untouched, true), value =>
        {
            VelornSave.SaveKey(key, MathF.Max(LowestSensitivity, value), true);
            TakeSensitivity();
        }, () => Percent(MathF.Max(LowestSensitivity, VelornSave.GetFloat(key, untouched, true))));

    private void RestoreControlsOptions()
    {
        CheckInversionAxes();
        CheckSmoothingOption();
        Controls.cameraJoystickType = VelornSave.GetBool("Sticky_Camera_Joystick", false, true)
            ? Controls.CameraJoystickType.STICKY
            : Controls.CameraJoystickType.DRAG;
        TakeSensitivity();
    }

    /// <summary>The player reads the save himself; without one the value waits for the next.</summary>
    private static void TakeSensitivity()
    {
        aimingSensitivityMultiplier = Math.Clamp(VelornSave.GetFloat("AimingSensitivity_Slider", 0.6f, true), LowestSensitivity, 1);
        Controls.Instance?.UpdateSensitivity();
    }

    public void CheckInversionAxes()
    {
        m_invertX = VelornSave.GetBool("Invert_X_Enabled", false, true);
        m_invertY = VelornSave.GetBool("Invert_Y_Enabled", false, true);
    }

    public void ToggleInvertX() => VelornSave.SaveKey("Invert_X_Enabled", m_invertX = !m_invertX, true);

    public void ToggleInvertY() => VelornSave.SaveKey("Invert_Y_Enabled", m_invertY = !m_invertY, true);

    public static void CheckSmoothingOption() => useLookSmoothing = VelornSave.GetBool("Look_Smoothing", true, true);

    public void SetSmoothingOption(bool value) => VelornSave.SaveKey("Look_Smoothing", useLookSmoothing = value, true);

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

    public bool ControlsCustomizationPCDisplayed() =>
        m_controlCustomizationPC.Exists() && m_controlCustomizationPC.ActiveInHierarchy;
}
