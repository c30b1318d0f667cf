namespace Velorn.Game.Settings;

/// <summary>Looking around and aiming.</summary>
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

    /// <summary>The finger for looking works like a stick instead of dragging the view.</summary>
    public static bool isLookSticky;

    /// <summary>The stick for walking stays in its place.</summary>
    public static bool isMoveStickFixed;

    /// <summary>Allows opening the developer mode with four fingers.</summary>
    public static bool authorizeDebugModeInGame;

    public bool m_invertX;
    public bool m_invertY;

    private void RestoreControlsOptions()
    {
        CheckInversionAxes();
        CheckSmoothingOption();
        isLookSticky = GameSettings.StickyLook.Value;
        TakeSensitivity();
    }

    /// <summary>The player reads the save himself. Without one, the next player does.</summary>
    internal static void TakeSensitivity()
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

    public void ToggleJoystickCameraType() => GameSettings.StickyLook.Value = isLookSticky = !isLookSticky;

    public void ToggleDebugModeOption(bool state)
    {
        authorizeDebugModeInGame = state;
        if (!state)
            return;
        GameProgress.HasChristmas.Value = true;
        GameProgress.HasHalloween.Value = true;
    }
}
