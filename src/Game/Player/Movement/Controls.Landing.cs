/*
 * Forwards landing commands to the landing object and shortens the stored movement time when he
 * touches down.
 */
namespace Velorn.Game.Player;

/// <summary>Landing and leaving the ground.</summary>
public sealed partial class Controls
{
    public void OnGroundedFirstFrame() => landing.Arrive();

    public void OnUngroundedFirstFrame() => landing.Waited = 0;

    public void GroundInstantly(bool _considerTolerantAsGround = false) => landing.LandNow(_considerTolerantAsGround);

    public void UngroundInstantly() => landing.LeaveNow();

    public void SetGroundedValues(bool newState) => landing.Set(newState);

    private void ResetOnLanding()
    {
        // Stepping onto a platform counts as landing only in the first frame on it.
        var landed = ground.IsGrounded()
            || (playerOnMovingPlatform || currentMovingPlatform.Exists()) && !previousOnMovingPlatform;
        if (!landed || ground.WasGrounded)
            return;
        // A cap, not a reset: 2 becomes 0.5, while 0.3 stays.
        m_globalMovementTime = MathF.Min(m_globalMovementTime, 0.5f);
    }
}
