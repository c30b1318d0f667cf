/*
 * Passes questions and requests about crouching to posture, and the matching speeds to walk.
 * SetCrouch doesn't itself call the two speed methods here.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Posture"/>.</summary>
public sealed partial class Controls
{
    public const float m_crouchedHeight = 1;

    public bool m_crouched => posture.IsCrouched;

    public bool IsInProcessOfCrouching() => posture.IsGoingDown();

    public bool IsInProcessOfStandingUp() => posture.IsGettingUp();

    public void SetNormalSpeed() => walk.TakeNormalSpeed();

    public void SetCrouchSpeed() => walk.TakeCrouchSpeed();

    public void SetCrouch(bool newCrouchState, bool force, bool _instant, bool _jumpAtEnd) => posture.Crouch(newCrouchState, force, _instant, _jumpAtEnd);
}
