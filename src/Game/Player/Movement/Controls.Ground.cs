namespace Velorn.Game.Player;

/// <summary>
/// Finds what the player stands on, with a ray besides the capsule's contacts. The ray keeps him grounded over small
/// gaps.
/// </summary>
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

    public bool IsValidSlopeAngle() =>
        (ground.IsNear || ground.Object.Exists() || currentMovingPlatform.Exists()) && ground.IsStandableSlope;

    public bool GetGroundedValues() => landing.IsDone;

    public bool CheckBlockedAboveRaycast() => ground.LookUp();
}
