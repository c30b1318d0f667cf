namespace Velorn.Game.Player;

/// <summary>
/// What the player stands on, found by a ray besides the capsule's contacts. The ray keeps him grounded over small gaps.
/// </summary>
internal sealed class GroundCheck(Controls player)
{
    private const float SteepestStandable = 45f, SteepestStandableInverted = 88f;

    /// <summary>A gap below the feet up to which the player counts as standing.</summary>
    public const float TouchingGap = 0.02f;

    /// <summary>The capsule or the ray touches ground.</summary>
    private bool isTouched;
    private CapsuleSides sides;

    /// <summary>The last ground point, relative to the middle of the capsule.</summary>
    private Vector3 point;

    /// <summary>His velocity in the frame before.</summary>
    private Vector3 velocityBefore;

    /// <summary>What he stands on, or null in the air.</summary>
    public SceneObject? Object { get; private set; }

    /// <summary>The ray down hit something in this frame.</summary>
    public bool IsNear { get; private set; }

    /// <summary>How far the ground lies below the feet.</summary>
    public float Gap { get; private set; }

    /// <summary>In degrees.</summary>
    public float Slope { get; private set; }

    /// <summary>He stands on a slope that he can stand on.</summary>
    public bool IsStandableSlope { get; private set; }

    /// <summary>A ramp that makes jumps higher for whoever runs up.</summary>
    public bool IsJumpRamp { get; private set; }

    public bool IsCeilingNear { get; private set; }

    /// <summary>In the frame before.</summary>
    public bool WasGrounded { get; private set; }

    /// <summary>His velocity and the slope when he last stood, for the fall that begins there.</summary>
    public Vector3 LastVelocity { get; private set; }

    public float LastSlope { get; private set; }

    private World World => player.World;

    public bool IsGrounded()
    {
        if (Controls.currentGravityState == Controls.GravityState.DEFAULT)
            return isTouched;
        var touches = Touches(sides, CapsuleSides.Above) || Object.Exists() && IsNear;
        return touches && !player.jump.HasJustBegun && (!player.jump.IsUnderWay || player.jump.Seconds > 0.2f);
    }

    public bool IsBlockedAbove() =>
        IsCeilingNear || Touches(sides,
            Controls.currentGravityState == Controls.GravityState.DEFAULT ? CapsuleSides.Above : CapsuleSides.Below);

    private static bool Touches(CapsuleSides sides, CapsuleSides asked) => (sides & asked) != 0;

    public void Sample()
    {
        sides = player.character.Sides;
        isTouched = player.character.Grounded;
    }

    /// <summary>Called before the capsule moves.</summary>
    public void RememberVelocity() => velocityBefore = player.character.Velocity;

    public void EndFrame() => WasGrounded = IsGrounded();

    public void StandOn(SceneObject? ground) => Object = ground;

    /// <summary>He has landed, and counts as standing until the next look.</summary>
    public void Touch() => IsNear = isTouched = true;

    /// <summary>The capsule met the floor on its way down.</summary>
    public void Feel(CapsuleContact contact)
    {
        Slope = Angles.Between(Controls.IsInverted ? -player.Object.Up : player.Object.Up, contact.Normal);
        point = FromCapsule(contact.Point);
    }

    public void ForgetSlope() => Slope = 0;

    public void ForgetCeiling() => IsCeilingNear = false;

    public void RememberMotion()
    {
        if (!IsGrounded() || !player.landing.IsDone || !Object.Exists() || player.landing.IsLeaving)
            return;
        LastVelocity = velocityBefore;
        LastSlope = Slope;
    }

    /// <summary>Looks for ground below and a ceiling above, once a frame.</summary>
    public void Look()
    {
        IsNear = IsStandableSlope = false;
        Gap = 0;

        var isNear = World.Physics.RayCast(player.Object.Position, -player.Object.Up, RayLength(), out var hit,
            player.m_groundCheckLayerMask, hitTriggers: false);
        var gap = hit.Distance - player.character.Height / 2;
        // The ray keeps a standing player grounded, but a falling one only lands when his feet touch the ground.
        var found = isNear && (player.landing.IsDone || player.m_initializing || gap <= TouchingGap);
        var ground = found ? hit.Object : null;
        if (found)
        {
            player.landing.Stay();
            IsNear = true;
            isTouched = true;
            point = FromCapsule(hit.Point);
            Gap = gap;
        }

        IsStandableSlope = IsLowEnough() && StandsOnSlope() && !player.jump.IsUnderWay && !player.jump.HasJustBegun && !player.jetpack.IsThrusting
            || player.ride.Platform.Exists();
        IsJumpRamp = Object?.Tag == "SlopeJumpBoost" || ground?.Tag == "SlopeJumpBoost";
        player.ride.CheckDirection(ground?.Get<MovingPlatformController>(), found);
        if (ground != null)
            StepOnto(ground);
        if (isNear && player.jetpack.IsThrusting)
            player.jetpack.LiftAtLeast(Gravity.FullSpeed - 2);
        IsCeilingNear = LookUp();
    }

    private float RayLength()
    {
        var length = player.posture.IsGoingDown() || player.posture.IsGettingUp() && !player.jump.IsUnderWay ? 1.3f : 1.2f;
        if (Slope > 1 || IsJumpRamp)
            length = player.posture.IsRunning ? 1.55f : 1.3f;
        return player.posture.IsCrouched && !player.posture.IsGoingDown() && !player.posture.IsGettingUp() ? 0.65f : length;
    }

    private bool IsLowEnough()
    {
        var depth = player.posture.IsCrouched || player.posture.IsGettingUp() ? -0.4f : -0.8f;
        return point.Y <= (Controls.IsInverted ? 0.8f * depth : depth);
    }

    private bool StandsOnSlope() =>
        MathF.Abs(Slope) <= (Controls.IsInverted ? SteepestStandableInverted : SteepestStandable)
        && (Object.Exists() || IsGrounded() || player.landing.IsDone || WasGrounded);

    private void StepOnto(SceneObject ground)
    {
        if (!Object.Exists() || ground == Object || player.landing.IsLeaving || player.landing.IsUnderWay
            || !IsGrounded() && !player.landing.IsDone && !WasGrounded)
            return;
        player.jump.MeetGround();
        Object = ground;
        player.ride.Change(MovingPlatformController.Carrying(ground));
    }

    /// <summary>Looks for a ceiling close above the head, and whether it is a platform coming down.</summary>
    public bool LookUp()
    {
        var blocked = World.Physics.RayCast(player.Object.Position, player.Object.Up, 1.15f, out var hit,
            player.m_groundCheckLayerMask, hitTriggers: false);
        if (blocked && hit.Object.Tag == "MovingPlatform" && hit.Object.Get<MovingPlatformController>() is { } platform)
        {
            player.push.SetAbove(platform, hit.Normal);
            return true;
        }
        player.push.StopAbove();
        return blocked;
    }

    private Vector3 FromCapsule(Vector3 worldPoint) => player.Object.DirectionToLocal(worldPoint - player.Object.Position);
}
