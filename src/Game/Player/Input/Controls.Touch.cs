namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Fingers"/>, and its settings.</summary>
public sealed partial class Controls
{
    /// <summary>Finds what the player can use; a tap reaches as far as it does.</summary>
    public ActivableController? activableController;

    public static Vector2 staticJoyPos = new(200, 200);

    public static bool StaticMoveJoy
    {
        get => OptionsController.isMoveStickFixed;
        set => GameSettings.StaticMoveStick.Value = value;
    }

    /// <summary>A rectangle of screen pixels, from its bottom left corner.</summary>
    public readonly record struct ScreenZone(float X, float Y, float Width, float Height)
    {
        public bool Contains(Vector2 point) =>
            point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
    }
}
