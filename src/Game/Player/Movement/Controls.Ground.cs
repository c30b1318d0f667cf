/*
 * Forwards questions about the floor to the ground check and landing commands to the landing
 * object, which hold that state. Only the layer mask and the gravity direction are kept here; the
 * direction is static, so it is shared by all instances and lasts until something sets it again.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="GroundCheck"/> and <see cref="Landing"/>.</summary>
public sealed partial class Controls
{
    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    public static GravityState currentGravityState;

    /// <summary>All solid layers but the player's.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    public SceneObject? currentGround => ground.Object;

    internal static bool IsInverted => currentGravityState == GravityState.INVERTED;

    public bool IsCustomGrounded() => ground.IsGrounded();

    public bool IsCustomBlockedAbove() => ground.IsBlockedAbove();

    /// <summary>
    /// The slope counts only with something underfoot: near ground, a ground object or a platform.
    /// </summary>
    public bool IsValidSlopeAngle() =>
        (ground.IsNear || ground.Object.Exists() || ride.Platform.Exists()) && ground.IsStandableSlope;

    public bool GetGroundedValues() => landing.IsDone;

    public bool CheckBlockedAboveRaycast() => ground.LookUp();

    public void OnGroundedFirstFrame() => landing.Arrive();

    public void OnUngroundedFirstFrame() => landing.Waited = 0;

    public void GroundInstantly(bool _considerTolerantAsGround = false) => landing.LandNow(_considerTolerantAsGround);

    public void UngroundInstantly() => landing.LeaveNow();

    public void SetGroundedValues(bool newState) => landing.Set(newState);
}
