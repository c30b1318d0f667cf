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

    /// <summary>Turns the player at once, looking straight ahead. Use it only while nothing is seen.</summary>
    public void TurnTo(Vector3 place)
    {
        var way = place - player.Position;
        player.WorldAngles = player.WorldAngles with { Y = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees };
        view.Head.LocalAngles = default;
        AdjustYawPitchBasedOnCurrent();
    }

    /// <summary>Reads the angles from the objects' present rotation.</summary>
    public void AdjustYawPitchBasedOnCurrent()
    {
        view.Yaw = player.WorldAngles.Y;
        view.Pitch = WrapAngleForCamPitch(view.Head.LocalAngles.X);
    }

    /// <summary>Converts a camera angle (0 to 360) to a pitch: up is positive.</summary>
    public static float WrapAngleForCamPitch(float angle)
    {
        var rest = angle % 360;
        return rest <= 180 ? -rest : 360 - rest;
    }
}
