namespace Velorn.Game.Player;

/// <summary>Jumping, for the on-screen button and for others; see <see cref="JumpKey"/> and <see cref="Jump"/>.</summary>
public sealed partial class Controls
{
    public static bool m_hasDoubleJumpSkill
    {
        get => Skills.Present.HasDoubleJump;
        set => Skills.Present.HasDoubleJump = value;
    }

    /// <summary>The player can jump in the air.</summary>
    public bool gravityBoost;

    /// <summary>The on-screen jump button was pressed.</summary>
    public void JumpRequestedByUIButton()
    {
        if (!DeviceInUse.IsTouch)
            return;
        buttons.IsJumpHeld = true;
        jumpKey.PressOnScreen();
    }

    public void JumpUIButtonReleased()
    {
        if (!DeviceInUse.IsTouch)
            return;
        buttons.IsJumpHeld = false;
        if (!belongings.HasJetPack)
            return;
        jetpack.Forget();
        jetpack.CutOff();
    }

    public AudioClip? GetRandomJumpSound() => PickRandom(clips.Jump);

    /// <summary>Frees a player who is stuck between floor and ceiling during a jump.</summary>
    internal void AuthorizeJumpSafety()
    {
        if (!ground.Object.Exists() || !ground.IsGrounded() || !landing.IsDone || jetpack.IsFlying || jetpack.IsThrusting)
            return;
        if (jump.IsUnderWay)
            jump.Stop();
        jump.BeginFrame();
        jumpKey.Allow(true);
    }

    internal void SetTaserFallingAnimation() => gunController?.PlayerIsFalling(true);
}
