/*
 * Reports the player's own movement and speeds from walk, and shapes stick input by a response
 * curve. The curve sees the size of the input, and the sign is put back afterwards.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Walk"/>, and how far a stick counts.</summary>
public sealed partial class Controls
{
    public Vector3 CurrentPlayerInducedMovement => walk.OwnMovement;

    /// <summary>Applies a response curve to an input value above the tolerance.</summary>
    public static float GetJoystickValueWithTolerance(float _inputValue, float _tolerance, Curve _curveToUse) =>
        MathF.Abs(_inputValue) >= _tolerance
            ? _curveToUse.At(MathF.Abs(_inputValue)) * MathF.Sign(_inputValue)
            : _inputValue;

    /// <summary>
    /// The tolerance is compared in pixels, before scaling: -50 with a maximum of 100 reads the
    /// curve at 0.5 and negates the result. _pixelMaxValue must not be zero.
    /// </summary>
    public static float GetJoystickPixelValueWithTolerance(float _pixelInputValue, float _pixelTolerance,
        float _pixelMaxValue, Curve _curveToUse) =>
        MathF.Abs(_pixelInputValue) >= _pixelTolerance
            ? _curveToUse.At(MathF.Abs(_pixelInputValue / _pixelMaxValue)) * MathF.Sign(_pixelInputValue)
            : _pixelInputValue;

    /// <summary>
    /// Compares squared lengths, so 1e-10 means a stick length of 0.00001.
    /// </summary>
    public bool PlayerIsRequestingMovement() => Actions.Move.Value.LengthSquared() >= 1e-10f;

    public bool PlayerIsCurrentlyStopping() => walk.IsStopping();

    public float GetPlayerInducedHorizontalSpeed() => walk.ReachedSpeed();

    public float GetCurrentMaxForwardSpeed() => walk.Speed;
}
