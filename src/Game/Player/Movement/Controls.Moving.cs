namespace Velorn.Game.Player;

/// <summary>How the player moves, for others to ask and to change. The classes beside it do the work.</summary>
public sealed partial class Controls
{
    public const float m_crouchedHeight = 1;

    /// <summary>The value of <see cref="Gravity.Multiplier"/> under normal gravity.</summary>
    internal const float originalGravityMultiplier = 1.2f;

    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    public static GravityState currentGravityState
    {
        get => Skills.Present.Gravity;
        set => Skills.Present.Gravity = value;
    }

    /// <summary>All solid layers but the player's.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    internal static bool IsInverted => currentGravityState == GravityState.INVERTED;

    /// <summary>Applies a response curve to an input value above the tolerance.</summary>
    public static float GetJoystickValueWithTolerance(float _inputValue, float _tolerance, Curve _curveToUse) =>
        MathF.Abs(_inputValue) >= _tolerance
            ? _curveToUse.At(MathF.Abs(_inputValue)) * MathF.Sign(_inputValue)
            : _inputValue;
}
