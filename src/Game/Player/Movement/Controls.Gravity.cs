/*
 * Reads and writes the multiplier straight through to the gravity object, so no second copy can
 * drift from it, and tells when a resting player can do without gravity.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Gravity"/>.</summary>
public sealed partial class Controls
{
    /// <summary>The value of <see cref="Gravity.Multiplier"/> under normal gravity.</summary>
    internal const float originalGravityMultiplier = 1.2f;

    public float m_gravityMultiplier
    {
        get => gravity.Multiplier;
        set => gravity.Multiplier = value;
    }

    public float GetOriginalGravityMultiplier() => originalGravityMultiplier;

    public float GetVerticalMovementMultiplier() => originalGravityMultiplier;

    /// <summary>
    /// One sign of lift or of wanted movement is enough to make this false.
    /// </summary>
    public bool ShouldIgnoreGravityInInvertedGrav() =>
        ground.IsGrounded() && !jump.HasJustBegun && !jetpack.IsThrusting && !jetpack.IsAskedFor && !hover.IsOn
        && !PlayerIsRequestingMovement() && walk.IsStopping();
}
