namespace Velorn.Game.Player;

/// <summary>Handles the jump key. A press also counts shortly before landing and shortly after leaving the ground.</summary>
internal sealed class JumpKey(Controls player)
{
    /// <summary>Seconds for which a press waits for the ground.</summary>
    private const float PressLifetime = 0.2f;

    /// <summary>A press shorter than this that started the jetpack near the ground was meant as a jump.</summary>
    private const float TapTime = 0.25f;

    /// <summary>For so many seconds after leaving the ground, a jump still starts.</summary>
    public const float LateJumpTime = 0.1f;

    private float pressedAt;

    /// <summary>The last press has had its effect, or is too old.</summary>
    private bool isUsed = true;
    private bool hasGroundBelow;

    /// <summary>A press starts a jump, and not the jetpack.</summary>
    public bool MayJump { get; private set; } = true;

    /// <summary>The jump starts later in this frame.</summary>
    public bool IsAccepted { get; private set; }

    /// <summary>The player has jumped in this level. Before that, landings make no sound.</summary>
    public bool HasEverJumped { get; private set; }

    /// <summary>Ground close below the feet, from which a jump may still start.</summary>
    public SceneObject? GroundBelow { get; private set; }

    private static PlayerActions Actions => Controls.Actions;

    private World World => player.World;

    private Clock Time => player.World.Time;

    /// <summary>
    /// The ground is detected before the feet touch it. A jump waits until they do, or repeated jumps would get higher
    /// and higher.
    /// </summary>
    private bool IsAboutToLand =>
        !player.character.Grounded && player.character.Velocity.Y < -0.5f
        && (player.ground.IsNear ? player.ground.Gap > GroundCheck.TouchingGap : !player.landing.IsDone && player.landing.SecondsInAir >= LateJumpTime);

    public void Expire()
    {
        player.jump.BeginFrame();
        if (!isUsed && Time.Now - pressedAt > PressLifetime)
            isUsed = true;
    }

    /// <summary>Drops an earlier press.</summary>
    public void Forget()
    {
        Withdraw();
        Use();
    }

    /// <summary>An accepted jump does not start, or has started.</summary>
    public void Withdraw() => IsAccepted = false;

    /// <summary>The press has had its effect.</summary>
    public void Use(bool isUsed = true) => this.isUsed = isUsed;

    public void Allow(bool mayJump) => MayJump = mayJump;

    public void Take()
    {
        if (Actions.Jump.WasPressed)
            Remember();
        if (!player.belongings.HasJetPack || !Actions.Jump.WasReleased || !player.jetpack.IsFlying && !player.jetpack.IsThrusting)
            return;
        var held = Time.Now - pressedAt;
        var nearGround = player.landing.IsDone || player.ground.Object.Exists() || player.ground.IsGrounded() || hasGroundBelow;
        if (pressedAt <= 0 || held is < 0 or > TapTime || !nearGround)
            return;
        player.jetpack.End();
        player.jetpack.Forget();
        player.jetpack.LoseLift();
        IsAccepted = true;
    }

    public void Remember()
    {
        pressedAt = Time.Now;
        isUsed = false;
    }

    /// <summary>Whoever leaves the menu in the air presses the key at once, maybe just before the game goes on.</summary>
    public void RememberHeld()
    {
        if (Actions.Jump.IsHeld)
            Remember();
    }

    public void Handle()
    {
        if (Actions.Jump.WasPressed || !isUsed)
        {
            TryToJump();
            player.jetpack.Ask();
        }
        else if (Actions.Jump.IsHeld)
        {
            player.jetpack.AskInFall();
        }
        if (Actions.Jump.WasReleased)
            player.jetpack.Release();
    }

    /// <summary>The jump button on the screen was pressed.</summary>
    public void PressOnScreen()
    {
        HasEverJumped = true;
        if (!IsAccepted && !player.jump.HasJustBegun && !player.jump.IsUnderWay && MayJump)
        {
            IsAccepted = true;
            player.jump.PlaySounds();
        }
        else if (player.belongings.HasJetPack)
        {
            player.jetpack.StartSoon();
        }
        else
        {
            Remember();
        }
    }

    private void TryToJump()
    {
        if (player.jetpack.IsAskedFor || player.jetpack.IsThrusting || player.walk.IsWeakened || IsAboutToLand
            || !player.ground.IsGrounded() && !player.ride.IsOn && !MayJumpOffGround())
            return;
        player.jump.NotePosture();
        if (player.posture.IsCrouched)
            player.posture.Crouch(false);
        if (player.ground.IsBlockedAbove())
            return;
        Accept();
    }

    /// <summary>Accepts a press: the jump starts later in this frame.</summary>
    private void Accept()
    {
        if (player.control.IsWatching)
            return;
        if (player.jetpack.IsThrusting || player.jetpack.IsFlying)
            player.jetpack.End();
        MayJump = false;
        player.jetpack.LoseLift();
        player.landing.WaitAnew();
        HasEverJumped = true;
        player.jump.PlaySounds();
        Utils.instance?.RumbleSequence(0.2f, 150, 100, 0.18f, 0, 0.18f, 0);
        // For a late jump, use the ground the player has just left.
        if (!player.landing.IsDone)
            player.landing.LandNow(true);
        // Landing clears the requests, so set it last.
        IsAccepted = true;
    }

    /// <summary>Whether a jump may start although the player does not stand: just over the ground or just off it.</summary>
    public bool MayJumpOffGround()
    {
        GroundBelow = null;
        hasGroundBelow = World.Physics.BoxCast(player.Object.Position, new Vector3(0.3f, 0.02f, 0.3f), player.Object.Rotation,
            -player.Object.Up, Reach(), out var hit, player.m_groundCheckLayerMask, hitTriggers: false);
        if (hasGroundBelow)
            GroundBelow = hit.Object;
        if (player.hover.IsOn || player.jump.HasJustBegun)
            return false;
        return hasGroundBelow
            ? !player.jump.IsUnderWay || player.jump.Seconds > 0.3f
            : !player.jump.IsUnderWay && player.landing.SecondsInAir < LateJumpTime;
    }

    private float Reach()
    {
        if (player.posture.IsGoingDown() || player.posture.IsGettingUp() && !player.jump.IsUnderWay)
            return 1.35f;
        if (player.posture.IsCrouched)
            return 0.8f;
        if (player.ground.Slope > 1 || player.ground.IsJumpRamp)
            return player.posture.IsRunning ? 1.6f : 1.4f;
        return player.posture.IsRunning ? 1.4f : 1.3f;
    }

    public void JumpIfAccepted()
    {
        if (IsAccepted && !player.jetpack.IsThrusting && !player.jetpack.IsAskedFor && !IsAboutToLand && player.CanControlCharacter()
            && (player.ground.IsGrounded() || player.ride.IsOn || player.landing.IsDone || player.ground.WasGrounded
                || MayJumpOffGround() || player.jump.HasJustDoubled))
            player.jump.Start();
    }

    public void Update()
    {
        MayJump = (player.ground.IsGrounded() || player.ride.IsOn || player.gravityBoost) && !player.jump.IsUnderWay && !player.jump.HasJustBegun
            && !(player.belongings.HasJetPack && (player.jetpack.IsThrusting || player.jetpack.IsAskedFor));
        if (DeviceInUse.ReplacesTouch)
            return;
        if (MayJump)
            Controls.Hud.SetJumpButtonText();
        else
            Controls.Hud.SetJetpackButtonText();
    }
}
