namespace Velorn.Game.Player;

/// <summary>What he sees, and the settings for it; see <see cref="PlayerView"/>.</summary>
public sealed partial class Controls
{
    public const float m_defaultAimingFovReduction = 8;

    public static readonly Vector2 RotationYawLimit = new(-360, 360);
    public static readonly Vector2 RotationPitchLimit = new(-90, 90);
    internal float m_desiredAimingFovReduction = 8;
    public Material? propsReflective;
    internal float defaultFarClipValue = 40;

    public enum CameraJoystickType { DRAG, STICKY }

    /// <summary>How a finger turns the view.</summary>
    public static CameraJoystickType cameraJoystickType
    {
        get => OptionsController.isLookSticky ? CameraJoystickType.STICKY : CameraJoystickType.DRAG;
        set => GameSettings.StickyLook.Value = value == CameraJoystickType.STICKY;
    }

    /// <summary>A level is loading, or the screen is still dark.</summary>
    internal static bool IsPictureHidden => Hud.IsDark || FrontEnd is { ShowsLoadingPage: true };

    /// <summary>Limited to values that can be played with.</summary>
    public void UpdateFOV(float newFOV)
    {
        newFOV = float.IsNaN(newFOV) ? GameSettings.FieldOfView.Default : Math.Clamp(newFOV, GameSettings.SmallestView, GameSettings.LargestView);
        view.FieldOfView = newFOV;
        if (!soulEffects.IsActive)
            view.Camera.FieldOfView = newFOV;
    }

    public void SetInCameraTransition(bool newState)
    {
        Utils.instance?.StopRumble();
        if (!newState)
        {
            control.Give(HeldBy.CameraFlight);
            return;
        }
        control.Take(HeldBy.CameraFlight);
        PlayTimes.Current.Stop();
        StopAllMovement();
        movingCharacter = false;
        Hud.ShowMobileControls(false);
        Hud.HideInteractionSign(isInstant: true);
        Hud.HideHintButton();
        if (belongings.IsTaserOut)
            ForceHideTaser();
    }

    public void ResetCamera() => cinematics.End();

    /// <summary>The view is being turned onto a target.</summary>
    public static bool currentlyAutoAiming => Instance is { aimAssist.IsPulling: true };

    public void StopAutoAimSnapping() => aimAssist.StopSnapping();

    /// <summary>Auto-aim is on, by the player's choice or the level's.</summary>
    internal static bool IsAimHelped => OptionsController.autoAim || Instance is { Journey.Level.HelpsAiming: true };

    /// <summary>Using the assist once rules out the achievement for playing without it.</summary>
    public void CheckAutoAimAchievementEligibility()
    {
        if (OptionsController.autoAim && IsInStory && !Journey.Level.BeginsStory)
            GameProgress.WasAssisted.Value = true;
    }

    public void UpdateVideoSettingsFromSave()
    {
        UpdateFOV(GameSettings.FieldOfView.Value);
        if (GameSettings.Reflections.IsSet)
            UpdateReflectionsProbesMode(GameSettings.Reflections.Value);
    }

    public void UpdateReflectionsProbesMode(int newLevel)
    {
        foreach (var probe in World.All<ReflectionProbeController>(includeInactive: true))
            probe.UpdateQualityState(newLevel);
        if (propsReflective != null)
            propsReflective.Smoothness = newLevel > 0 ? 0.87f : 0;
    }
}
