namespace Velorn.Game.Settings;

/// <summary>The controls tab: looking around and aiming.</summary>
public sealed partial class OptionsController
{
    public static bool autoAim;

    /// <summary>The taser fires by itself when it is held on a target.</summary>
    public static bool autoShoot;
    public static bool useLookSmoothing = true;
    public static float aimingSensitivityMultiplier = 0.6f;

    /// <summary>On a touch screen a button fires the taser, not a tap.</summary>
    public static bool shootsByButton;

    /// <summary>Swaps the touch areas for walking and looking.</summary>
    public static bool isLeftHanded;

    /// <summary>Allows opening the developer mode with four fingers.</summary>
    public static bool authorizeDebugModeInGame;

    public bool m_invertX;
    public bool m_invertY;

    private void AddControlsRows(SceneObject list)
    {
        AddSensitivityRow(list, GameSettings.SensitivityX);
        AddSensitivityRow(list, GameSettings.SensitivityY);
        AddSensitivityRow(list, GameSettings.AimingSensitivity);
        OptionRow.AddSwitch(list, "InvertX", () => m_invertX, ToggleInvertX);
        OptionRow.AddSwitch(list, "InvertY", () => m_invertY, ToggleInvertY);
        OptionRow.AddSwitch(list, "LookSmoothing", () => useLookSmoothing, () => SetSmoothingOption(!useLookSmoothing));
        OptionRow.AddSwitch(list, "AutoAim", () => autoAim, () => FrontEnd.SetTaserAutoAimValue(!autoAim));
        OptionRow.AddSwitch(list, "AutoShoot", () => autoShoot, () => FrontEnd.SetTaserAutoShoot(!autoShoot));
        OptionRow.AddSwitch(list, "Vibration", () => VibrationEnabled, ToggleVibration).OfferWhen(() => World.Input.Devices.Gamepad != null);
        OptionRow.AddChoice(list, "CameraType", () => "Sticky_Camera_Joystick_" + (Controls.cameraJoystickType == Controls.CameraJoystickType.STICKY),
            
            new(2, () => Controls.cameraJoystickType == Controls.CameraJoystickType.STICKY ? 1 : 0, _ => ToggleJoystickCameraType())).OfferWhen(() => Controls.UsesTouchControls);
    }

    private static void AddSensitivityRow(SceneObject list, Saved<float> sensitivity) => OptionRow.AddSlider(list, sensitivity.Key,
        () => sensitivity.Value, value =>
        {
            sensitivity.Value = value;
            TakeSensitivity();
        }, () => Percent(sensitivity.Value));

    private void RestoreControlsOptions()
    {
        CheckInversionAxes();
        CheckSmoothingOption();
        Controls.cameraJoystickType = GameSettings.StickyLook.Value
            ? Controls.CameraJoystickType.STICKY
            : Controls.CameraJoystickType.DRAG;
        TakeSensitivity();
    }

    /// <summary>The player reads the save himself. Without one, the next player does.</summary>
    private static void TakeSensitivity()
    {
        aimingSensitivityMultiplier = GameSettings.AimingSensitivity.Value;
        Controls.Instance?.UpdateSensitivity();
    }

    public void CheckInversionAxes()
    {
        m_invertX = GameSettings.InvertX.Value;
        m_invertY = GameSettings.InvertY.Value;
    }

    /// <summary>Gamepad vibration is on.</summary>
    public static bool VibrationEnabled => Utils.Vibration.Value;

    public void ToggleVibration() => Utils.Vibration.Value = !VibrationEnabled;

    public void ToggleInvertX() => GameSettings.InvertX.Value = m_invertX = !m_invertX;

    public void ToggleInvertY() => GameSettings.InvertY.Value = m_invertY = !m_invertY;

    public static void CheckSmoothingOption() => useLookSmoothing = GameSettings.LookSmoothing.Value;

    public void SetSmoothingOption(bool value) => GameSettings.LookSmoothing.Value = useLookSmoothing = value;

    public void ToggleJoystickCameraType()
    {
        var isSticky = Controls.cameraJoystickType != Controls.CameraJoystickType.STICKY;
        Controls.cameraJoystickType = isSticky ? Controls.CameraJoystickType.STICKY : Controls.CameraJoystickType.DRAG;
        GameSettings.StickyLook.Value = isSticky;
    }

    public void ToggleDebugModeOption(bool state)
    {
        authorizeDebugModeInGame = state;
        if (!state)
            return;
        MenuController.SetXMasUnlocked(true);
        MenuController.SetHalloweenUnlocked(true);
    }
}
