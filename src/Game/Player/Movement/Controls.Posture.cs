namespace Velorn.Game.Player;

/// <summary>
/// Speeds for walking, crouching, running and the air, and the crouching itself. The capsule keeps its height:
/// crouching only changes speeds, ground checks and the hand.
/// </summary>
public sealed partial class Controls
{
    private const float WalkingSpeed = 5.5f;
    private const float CrouchSpeedFactor = 0.4f;

    /// <summary>In every direction.</summary>
    internal float forwardSpeed;
    internal float airSpeed;

    /// <summary>He walks at half speed and can't jump.</summary>
    internal bool isWeakened;

    public bool m_crouched;
    public const float m_crouchedHeight = 1;
    internal float m_standingHeight = 1;
    internal float targetControllerHeight = 2;

    /// <summary>Differs from the full time during a change of posture.</summary>
    internal float crouchCurrentLerpTime;
    internal const float crouchLerpTime = 0.5f;

    /// <summary>What security cameras look for.</summary>
    public SceneObject? mesh_ForCameras;
    private Vector3 standingBodyScale;

    public bool IsInProcessOfCrouching() => IsChangingPosture && targetControllerHeight == m_crouchedHeight;

    public bool IsInProcessOfStandingUp() => IsChangingPosture && targetControllerHeight == m_standingHeight;

    private bool IsChangingPosture => crouchCurrentLerpTime != crouchLerpTime && crouchLerpTime != 0;

    /// <summary>The player walks slowly and can't jump.</summary>
    internal void SetWeakened(bool state)
    {
        isWeakened = state;
        SetNormalSpeed();
        jumpKey.MayJump = !state;
    }

    public void SetNormalSpeed() => ScaleSpeeds(1, 1);

    public void SetCrouchSpeed() => ScaleSpeeds(CrouchSpeedFactor, 1);

    private void ScaleSpeeds(float onGround, float inAir)
    {
        var speed = isWeakened ? WalkingSpeed / 2 : WalkingSpeed;
        (forwardSpeed, airSpeed) = (speed * onGround, speed * inAir);
    }

    /// <summary>Landing with the crouch key held leads to a crouch.</summary>
    internal void TakeLandingPosture()
    {
        if (!m_crouched && !jump.HasJustBegun && !jump.IsUnderWay && Actions.Crouch.IsHeld)
            SetCrouch(true, false, false, false);
        if (m_crouched)
        {
            SetCrouchSpeed();
            return;
        }
        SetNormalSpeed();
        ResumeSprintIfDesired();
    }

    public void SetCrouch(bool newCrouchState, bool force, bool _instant, bool _jumpAtEnd)
    {
        if (!force && (inKinematic || inCameraTransition || m_crouched == newCrouchState))
            return;
        if (newCrouchState)
        {
            if (!force && (jetpack.IsThrusting || jump.IsUnderWay || jump.HasJustBegun))
                return;
            m_audioSource?.Play(clips.Crouch);
            if (m_sprinting || sprintDesired)
                StopSprint(false);
            if (landing.IsDone)
                SetCrouchSpeed();
            if (mesh_ForCameras.Exists() && !m_crouched)
            {
                standingBodyScale = mesh_ForCameras.LocalScale;
                mesh_ForCameras.LocalScale = new Vector3(0.01f, 0.66f, 0.01f);
            }
        }
        else
        {
            m_audioSource?.Play(clips.StandUp);
            SetNormalSpeed();
            if (mesh_ForCameras.Exists() && m_crouched)
                mesh_ForCameras.LocalScale = standingBodyScale;
        }

        targetControllerHeight = newCrouchState ? m_crouchedHeight : m_standingHeight;
        crouchCurrentLerpTime = _instant ? crouchLerpTime : 0.01f;
        if (CameraBumps.Instance is { } bumps)
            bumps.cameraCurrentLerpTime = _instant ? bumps.cameraLerpTime : 0;
        gunController?.PlayerIsJumping(false);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.CROUCH))
            HideCrouchTutorial();
        m_crouched = newCrouchState;
    }
}
