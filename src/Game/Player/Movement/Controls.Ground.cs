namespace Velorn.Game.Player;

/// <summary>
/// Finds what the player stands on, with a ray besides the capsule's contacts. The ray keeps him grounded over small
/// gaps.
/// </summary>
public sealed partial class Controls
{
    private const float SteepestStandable = 45f, SteepestStandableInverted = 88f;

    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    public static GravityState currentGravityState;

    /// <summary>All solid layers but the player's.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    public SceneObject? currentGround;

    /// <summary>The ray down hit something in this frame.</summary>
    internal bool validGroundBelow;

    /// <summary>The grounded state is applied: walking speeds, no jump, no fall.</summary>
    internal bool groundedValuesAreSet;
    internal bool currentFrameGroundedState;
    internal CapsuleSides currentCollisionFlags;

    internal float currentGroundSlopeAngle;

    /// <summary>The last ground point, relative to the middle of the capsule.</summary>
    internal Vector3 currentGroundHitPosition;
    internal bool slopeConditionsMet;
    internal bool validgroundForJumpBoost;
    internal bool blockedAboveThisFrame;

    internal bool previousGroundedState;
    internal Vector3 lastGroundedVelocity;
    internal float lastGroundSlopeVal;
    internal Vector3 m_previousCharacterVelocity;

    internal static bool IsInverted => currentGravityState == GravityState.INVERTED;

    public bool IsCustomGrounded()
    {
        if (currentGravityState == GravityState.DEFAULT)
            return currentFrameGroundedState;
        var touches = Touches(currentCollisionFlags, CapsuleSides.Above) || currentGround.Exists() && validGroundBelow;
        return touches && !jump.HasJustBegun && (!jump.IsUnderWay || jump.Seconds > 0.2f);
    }

    public bool IsCustomBlockedAbove() =>
        blockedAboveThisFrame || Touches(currentCollisionFlags,
            currentGravityState == GravityState.DEFAULT ? CapsuleSides.Above : CapsuleSides.Below);

    private static bool Touches(CapsuleSides sides, CapsuleSides asked) => (sides & asked) != 0;

    public bool IsValidSlopeAngle() =>
        (validGroundBelow || currentGround.Exists() || currentMovingPlatform.Exists()) && slopeConditionsMet;

    public bool GetGroundedValues() => groundedValuesAreSet;

    private void SampleCapsule()
    {
        currentCollisionFlags = character.Sides;
        currentFrameGroundedState = character.Grounded;
    }

    private void RememberGroundedMotion()
    {
        if (!IsCustomGrounded() || !groundedValuesAreSet || !currentGround.Exists() || ungroundInProgress)
            return;
        lastGroundedVelocity = m_previousCharacterVelocity;
        lastGroundSlopeVal = currentGroundSlopeAngle;
    }

    /// <summary>Looks for ground below and a ceiling above, once a frame.</summary>
    internal void CheckGround()
    {
        movingPlatformGoingUp = movingPlatformGoingDown = validGroundBelow = slopeConditionsMet = false;
        groundGap = 0;

        var isNear = World.Physics.RayCast(Object.Position, -Object.Up, GroundRayLength(), out var hit,
            m_groundCheckLayerMask, hitTriggers: false);
        var gap = hit.Distance - character.Height / 2;
        // The ray keeps a standing player grounded, but a falling one only lands when his feet touch the ground.
        var found = isNear && (groundedValuesAreSet || m_initializing || gap <= TouchingGap);
        var ground = found ? hit.Object : null;
        var platform = ground?.Get<MovingPlatformController>();
        if (found)
        {
            ungroundInProgress = false;
            validGroundBelow = true;
            currentFrameGroundedState = true;
            currentGroundHitPosition = FromCapsule(hit.Point);
            groundGap = gap;
        }

        slopeConditionsMet = GroundIsLowEnough() && StandsOnSlope() && !jump.IsUnderWay && !jump.HasJustBegun && !jetpack.IsThrusting
            || currentMovingPlatform.Exists();
        validgroundForJumpBoost = currentGround?.Tag == "SlopeJumpBoost" || ground?.Tag == "SlopeJumpBoost";
        CheckPlatformDirection(platform, found);
        if (ground != null)
            StepOntoNewGround(ground, platform);
        if (isNear && jetpack.IsThrusting)
            jetpack.Movement.Y = MathF.Max(jetpack.Movement.Y, FullGravity - 2);
        blockedAboveThisFrame = CheckBlockedAboveRaycast();
    }

    private float GroundRayLength()
    {
        var length = IsInProcessOfCrouching() || IsInProcessOfStandingUp() && !jump.IsUnderWay ? 1.3f : 1.2f;
        if (currentGroundSlopeAngle > 1 || validgroundForJumpBoost)
            length = m_sprinting ? 1.55f : 1.3f;
        return m_crouched && !IsInProcessOfCrouching() && !IsInProcessOfStandingUp() ? 0.65f : length;
    }

    private bool GroundIsLowEnough()
    {
        var depth = m_crouched || IsInProcessOfStandingUp() ? -0.4f : -0.8f;
        return currentGroundHitPosition.Y <= (IsInverted ? 0.8f * depth : depth);
    }

    private bool StandsOnSlope() =>
        MathF.Abs(currentGroundSlopeAngle) <= (IsInverted ? SteepestStandableInverted : SteepestStandable)
        && (currentGround.Exists() || IsCustomGrounded() || groundedValuesAreSet || previousGroundedState);

    private void StepOntoNewGround(SceneObject ground, MovingPlatformController? platform)
    {
        if (!currentGround.Exists() || ground == currentGround || ungroundInProgress || groundingInProgress
            || !IsCustomGrounded() && !groundedValuesAreSet && !previousGroundedState)
            return;
        jump.IsUnderWay = false;
        currentGround = ground;
        SetAsMovingPlatform(platform ?? ground.Get<MovingPlatformProxy>()?.movingPlatform);
    }

    /// <summary>Looks for a ceiling close above the head, and whether it is a platform coming down.</summary>
    public bool CheckBlockedAboveRaycast()
    {
        var blocked = World.Physics.RayCast(Object.Position, Object.Up, 1.15f, out var hit,
            m_groundCheckLayerMask, hitTriggers: false);
        if (blocked && hit.Object.Tag == "MovingPlatform" && hit.Object.Get<MovingPlatformController>() is { } platform)
        {
            push.SetAbove(platform, hit.Normal);
            return true;
        }
        push.StopAbove();
        return blocked;
    }

    private Vector3 FromCapsule(Vector3 worldPoint) => Object.DirectionToLocal(worldPoint - Object.Position);
}
