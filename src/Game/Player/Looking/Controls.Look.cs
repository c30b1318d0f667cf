namespace Velorn.Game.Player;

/// <summary>Access to <see cref="PlayerView"/>, and its settings.</summary>
public sealed partial class Controls
{
    public enum CameraJoystickType { DRAG, STICKY }

    /// <summary>How a finger turns the view.</summary>
    public static CameraJoystickType cameraJoystickType
    {
        get => OptionsController.isLookSticky ? CameraJoystickType.STICKY : CameraJoystickType.DRAG;
        set => GameSettings.StickyLook.Value = value == CameraJoystickType.STICKY;
    }

    public static readonly Vector2 RotationYawLimit = new(-360, 360);
    public static readonly Vector2 RotationPitchLimit = new(-90, 90);

    /// <summary>A level is loading, or the screen is still dark.</summary>
    internal static bool IsPictureHidden => Hud.IsDark || FrontEnd is { ShowsLoadingPage: true };
}
