namespace Velorn.Game.Player;

/// <summary>Adds up the frame's velocities, moves the capsule once, and answers to what it touches.</summary>
public sealed partial class Controls
{
    /// <summary>The highest edges that one gets onto in passing.</summary>
    private const float Step = 0.3f, StepInFlight = 0.42f;

    /// <summary>
    /// The same for somebody who has run off an edge. He has sunk so little until he reaches the opposite one that he would else take
    /// it as a step, the more so the fewer frames there are.
    /// </summary>
    private const float StepInFall = 0.05f;

    /// <summary>How far above his feet the edge may be, and how fast he is lifted.</summary>
    private const float EdgeHeight = 1.05f, EdgeLift = 4.5f;

    /// <summary>Metres per second in this frame, before collisions.</summary>
    internal Vector3 finalMovement;

    /// <summary>The player is walking.</summary>
    public bool movingCharacter;

    /// <summary>How far belts and platforms move the player in this frame.</summary>
    internal Vector3 carriedWay;

    private void ComposeMovement()
    {
        if (jump.HasJustBegun || jump.IsUnderWay)
            ride.Rest();

        finalMovement = walk.Movement;
        if (!m_godMode)
        {
            var rise = jump.Speed + jetpack.Lift + ride.Momentum.Y;
            finalMovement += ride.Momentum with { Y = gravity.Speed + (IsInverted ? -rise : rise) };
            wind.Feel();
            finalMovement += wind.Movement;
            HelpOverEdge();
        }
        ground.RememberVelocity();
        movingCharacter = walk.Movement != Vector3.Zero;
    }

    private void MoveCapsule()
    {
        walk.ForgetCoveredWay();
        carriedWay = ride.Movement with { Y = 0 };
        if (m_initializing || !character.Enabled || Time.SinceLevelLoad <= 0.25f)
            return;
        if (ground.Object.Exists() && ground.Object.Tag == "MovePlayer" && ground.Object.Get<MovePlayer>() is { } conveyor)
        {
            finalMovement += conveyor.moveSpeed;
            carriedWay += conveyor.moveSpeed * Time.Delta;
        }
        if (m_godMode)
        {
            Fly();
            return;
        }

        if (push.PushDown())
            finalMovement.Y = MathF.Min(finalMovement.Y, 0);
        var carry = ride.Movement with { Y = 0 };
        var wasGrounded = character.Grounded;
        var before = Object.Position;
        var walked = walk.Movement * Time.Delta;
        // Who arrives a little too low after a flight still gets onto the edge.
        character.StepHeight = jetpack.IsFlying ? StepInFlight : HasRunOff() ? StepInFall : Step;
        var wanted = push.Down + carry + finalMovement * Time.Delta;
        character.Move(wanted);
        walk.NoteCoveredWay(Object.Position - before - (wanted - walked), walked);
        if (wasGrounded && character.Grounded)
            SmoothStep(Object.Position - before, ground.Slope);
    }

    private bool HasRunOff() => !ground.IsGrounded() && !ground.IsNear && !jump.IsUnderWay && !ride.IsOn;

    /// <summary>A step lifts the player at once, and the camera follows smoothly. Slopes need no smoothing.</summary>
    private static void SmoothStep(Vector3 way, float slope)
    {
        var climbed = MathF.Tan(slope * Angles.ToRadians) * (way with { Y = 0 }).Length();
        if (MathF.Abs(way.Y) > climbed + 0.005f)
            CameraBumps.Instance?.Dip(way.Y);
    }

    /// <summary>Flying in developer mode: along the view, through everything.</summary>
    private void Fly()
    {
        var fast = Actions.Sprint.IsHeld || Actions.SprintKeyboard.IsHeld;
        if (fast)
            finalMovement *= 4;
        character.Move((finalMovement + ClimbAlongView()) * Time.RealDelta * 1.8f);

        var lift = Time.Delta * (fast ? 3 : 1) * (IsInverted ? -1 : 1);
        if (Actions.Jump.IsHeld || Utils.isMobilePlatform && buttons.IsJumpHeld)
            character.Move(new Vector3(0, 6 * lift, 0));
        else if (Actions.Crouch.IsHeld)
            character.Move(new Vector3(0, -5 * lift, 0));
    }

    private Vector3 ClimbAlongView()
    {
        if (!walk.IsAskedForward)
            return Vector3.Zero;
        var forward = view.Camera.Object.Forward;
        var climb = new Vector3(0, 7 * forward.Y, 0);
        if (MathF.Abs(view.Pitch) >= 85)
        {
            // Looking straight up or down gives no direction along the ground.
            var wish = Actions.Move.Value.Y + (guiController?.movementJoystick.deltaFromCenter.Y ?? 0);
            return wish > 0 ? climb : -climb;
        }
        var along = forward.X * finalMovement.X + forward.Z * finalMovement.Z;
        return along > 0.7f ? climb : along < -0.7f ? -climb : Vector3.Zero;
    }

    private void FallOnly()
    {
        walk.Stop();
        walk.ForgetTimes();
        if (!m_initializing && !control.IsInCinematic)
            gravity.Apply();
    }

    /// <summary>Stops the player at once, pushes included.</summary>
    public void StopAllMovement()
    {
        StopAllMovementForCutscenes();
        ride.Rest();
        push.Stop();
        ground.ForgetCeiling();
    }

    public void StopAllMovementForCutscenes()
    {
        finalMovement = Vector3.Zero;
        walk.Stop();
        jump.LoseSpeed();
        walk.ForgetTimes();
    }

    /// <summary>The vector's direction, or zero for a zero vector.</summary>
    internal static Vector3 Unit(Vector3 vector)
    {
        var length = vector.Length();
        return length < 1e-5f ? Vector3.Zero : vector / length;
    }

    private void HelpOverEdge()
    {
        if (!jetpack.IsFlying || m_godMode || landing.IsDone || ground.IsGrounded() || ground.IsCeilingNear)
            return;
        var input = walk.Input();
        if (input.LengthSquared() < 0.25f)
            return;
        var ahead = Unit(Object.DirectionToWorld(new Vector3(input.X, 0, input.Y)) with { Y = 0 });
        if (FindEdge(Feet, ahead, out _))
            finalMovement.Y = MathF.Max(finalMovement.Y, EdgeLift);
    }

    internal Vector3 Feet => Object.Position - new Vector3(0, character.Height / 2, 0);

    /// <summary>Finds an edge near the feet that lets a flying player up.</summary>
    internal bool FindEdge(Vector3 feet, Vector3 ahead, out CastHit edge)
    {
        var above = feet + ahead * (character.Radius + 0.2f) + new Vector3(0, EdgeHeight, 0);
        if (!World.Physics.RayCast(above, -Vector3.UnitY, EdgeHeight - 0.02f, out edge, m_groundCheckLayerMask, hitTriggers: false)
            || edge.Normal.Y < 0.8f)
            return false;
        // Only where he can stand.
        var half = character.Height / 2;
        return !World.Physics.BoxOverlaps(edge.Point + new Vector3(0, half + 0.05f, 0), new(character.Radius * 0.6f, half - 0.05f, character.Radius * 0.6f),
            Quaternion.Identity, m_groundCheckLayerMask, hitTriggers: false);
    }

    protected override void OnCapsuleContact(CapsuleContact contact)
    {
        landing.Touch(contact);
        var touched = contact.Object;

        if (touched.Tag == "Scie")
        {
            if (touched.Get<ScieScript>() is { activated: true } saw)
                saw.HitPlayerNow();
        }
        else if (KillZones.KillsPlayer(touched))
        {
            if (m_godMode || !CanKillPlayer)
                return;
            CrushBy(touched.Parent, cameraFalls: true);
        }
        else
        {
            landing.TouchFloor(contact);
            walk.TouchWall(contact);
        }
    }

    /// <summary>Pushes the player, as things do that bump into him.</summary>
    public void AddExternalForceToPlayer(Vector3 _forceToAdd)
    {
        if (health.IsAlive)
            walk.Push(_forceToAdd);
    }

    public void PlayCrushSounds()
    {
        m_hurtSoundsAudioSource?.Play(clips.Squash);
        AchievementsController.Instance.Unlock("pankake");
    }

    public void SetCharacterControllerState(bool _newState)
    {
        if (character.Exists())
            character.Enabled = _newState;
    }
}
