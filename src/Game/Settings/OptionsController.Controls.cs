namespace Velorn.Game.Settings;

/// <summary>Looking around and aiming.</summary>
public sealed partial class OptionsController
{
    /// <summary>Off by default for players with a mouse.</summary>
    public static bool autoAim
    {
        get => GameSettings.AutoAim.ValueOr(!DeviceInUse.IsKeyboard);
        set => GameSettings.AutoAim.Value = value;
    }

    /// <summary>The taser fires by itself when it is held on a target.</summary>
    public static bool autoShoot => GameSettings.AutoShoot.Value;

    public static bool useLookSmoothing => GameSettings.LookSmoothing.Value;

    public static float aimingSensitivityMultiplier => GameSettings.AimingSensitivity.Value;

    /// <summary>On a touch screen a button fires the taser, not a tap.</summary>
    public static bool shootsByButton => GameSettings.ShootButton.Value;

    /// <summary>Swaps the touch areas for walking and looking.</summary>
    public static bool isLeftHanded => GameSettings.LeftHanded.Value;

    /// <summary>The finger for looking works like a stick instead of dragging the view.</summary>
    public static bool isLookSticky => GameSettings.StickyLook.Value;

    /// <summary>The stick for walking stays in its place.</summary>
    public static bool isMoveStickFixed => GameSettings.StaticMoveStick.Value;

    /// <summary>The settings offer the developer mode.</summary>
    public static bool ShowDebugModeOption;

    /// <summary>Allows opening the developer mode with four fingers.</summary>
    public static bool authorizeDebugModeInGame;

    public bool m_invertX => GameSettings.InvertX.Value;

    public bool m_invertY => GameSettings.InvertY.Value;

    /// <summary>Gamepad vibration is on.</summary>
    public static bool VibrationEnabled => Utils.Vibration.Value;

    private void ListenToControlsOptions()
    {
        foreach (var sensitivity in (Saved<float>[])[GameSettings.SensitivityX, GameSettings.SensitivityY, GameSettings.AimingSensitivity])
            On(sensitivity, TakeSensitivity);
    }

    private static void TakeSensitivity() => PlayerView.Instance?.TakeSensitivity();

    public void ToggleDebugModeOption(bool state)
    {
        authorizeDebugModeInGame = state;
        if (!state)
            return;
        GameProgress.HasChristmas.Value = true;
        GameProgress.HasHalloween.Value = true;
    }
}
