namespace Velorn.Game.Player;

/// <summary>
/// Holding the jump key in the air lifts the player while there is fuel. The lift starts from his jump or fall, grows with the
/// thrust, and fades.
/// </summary>
internal sealed class JetpackFlight(Controls player)
{
    /// <summary>Thrust slows a fall to this speed at once.</summary>
    private const float FastestCaughtFall = 4;

    /// <summary>The greatest lift and its growth, before gravity is subtracted.</summary>
    public float Fastest = 25;
    public float Growth = 1;
    public readonly JetpackTank Tank = new();

    /// <summary>It has the sounds of starting and stopping.</summary>
    public SceneObject? Sounds;

    /// <summary>The jetpack's loop.</summary>
    public AudioSource? Loop;

    /// <summary>A ceiling held him in the frame before.</summary>
    private bool wasUnderCeiling;

    /// <summary>Not again for a while after the last warning of low fuel.</summary>
    private bool mayWarn = true;

    /// <summary>The bar is shown since the last flight. With a full tank it goes, as soon as nothing else needs it.</summary>
    private bool isFuelShown;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static JetpackFlight? Instance => Controls.Instance?.jetpack;

    public bool IsThrusting { get; private set; }

    /// <summary>The jetpack was used since the last landing or jump.</summary>
    public bool IsFlying { get; private set; }

    /// <summary>Thrust was requested; it starts in the next step.</summary>
    public bool IsAskedFor { get; private set; }

    /// <summary>The thrust ended in this frame.</summary>
    public bool HasJustStopped { get; private set; }

    /// <summary>Upwards, in metres a second.</summary>
    public float Lift { get; private set; }

    private static InGameUIManager Hud => Controls.Hud;

    private Clock Time => player.World.Time;

    /// <summary>A full tank, and the jetpack itself if the journey gave it to him.</summary>
    public void Begin(Journey journey)
    {
        Sounds = player.view.Head.FindChild("JetPackAudio");
        Tank.Remaining = Tank.Capacity = Controls.m_defaultJetpackDuration;
        if (journey.Loadout.HasFlag(Loadout.JetPack))
            Receive(false, false);
    }

    public void BeginFrame() => HasJustStopped = false;

    /// <summary>Thrust starts in the next step.</summary>
    public void StartSoon() => IsAskedFor = true;

    /// <summary>Requested thrust does not start.</summary>
    public void Forget() => IsAskedFor = false;

    public void LoseLift() => Lift = 0;

    public void LiftAtLeast(float speed) => Lift = MathF.Max(Lift, speed);

    public void AllowWarning() => mayWarn = true;

    /// <summary>A press that can't start a jump requests thrust.</summary>
    public void Ask()
    {
        if (IsAskedFor || IsThrusting)
            return;
        var offGround = !player.ground.IsGrounded() && !player.ride.IsOn && !player.landing.IsDone;
        if (!player.posture.IsCrouched && !offGround && !player.walk.IsWeakened && !player.jump.IsUnderWay)
            return;
        if (!player.belongings.HasJetPack || player.jump.HasJustDoubled)
        {
            // Not in the changed state, in which he has lost everything else too.
            if (player.Journey.Level.Start.HasFlag(Loadout.JetPack) && !player.soulEffects.IsActive)
                Controls.ShowBrokenJetpack(2);
        }
        else if ((!player.landing.IsDone || !player.ground.IsGrounded() || IsFlying) && !player.jumpKey.MayJumpOffGround())
        {
            IsAskedFor = true;
        }
    }

    /// <summary>At the top of a jump, thrust starts if the key is still held.</summary>
    public void AskInJump()
    {
        if (player.belongings.HasJetPack && player.jump.IsUnderWay && player.jump.Seconds >= player.jump.PeakTime - 0.1f && !IsThrusting
            && !IsFlying && !player.ground.IsGrounded() && !player.landing.IsDone
            && (Controls.Actions.Jump.IsHeld || player.buttons.IsJumpHeld))
            IsAskedFor = true;
    }

    /// <summary>Whoever comes over an edge with the key held flies without pressing it anew.</summary>
    public void AskInFall()
    {
        if (player.belongings.HasJetPack && !IsFlying && !player.jump.IsUnderWay && player.landing.SecondsInAir > JumpKey.LateJumpTime)
            Ask();
    }

    private void Start()
    {
        if (player.control.IsWatching)
            return;
        var continues = IsFlying;
        player.jumpKey.Withdraw();
        IsFlying = true;
        if (!IsThrusting && !(player.ground.IsGrounded() && player.landing.IsDone))
            LiftOff();

        IsThrusting = true;
        player.landing.WaitAnew();
        if (player.guiController?.IsActiveTutorial("JetPack") == true)
            player.lessons.End("JetPack");
        player.StopRoutine(nameof(FadeSound));
        Sounds?.Get<AudioSource>()?.Play(continues ? player.clips.JetPackRestart : player.clips.JetPackStart);
        Controls.PlayLoop(Loop, player.clips.JetPackLoop);
    }

    private void LiftOff()
    {
        player.CancelCalls(nameof(Controls.SetTaserFallingAnimation));
        if (player.posture.IsCrouched)
            player.posture.Crouch(false);
        Lift = player.hover.IsOn && !player.jump.HasJustDoubled
            ? Gravity.FullSpeed - 0.2f
            : StartingLift();
        player.gravity.Pull(Controls.IsInverted ? Gravity.FullSpeed : -Gravity.FullSpeed);

        Hud.ShowFuelBar(true, 0, 0);
        isFuelShown = true;
        Experience.Current.HasFlown = true;
        player.gunController?.IsUsingJetpack(true);
        if (Tank.IsLow)
            Utils.instance?.Rumble(120, 110, 0.16f, 0, 0.16f, 0);
        else
            Utils.instance?.Rumble(190, 150, 0.3f, 0, 0.3f, 0);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK))
            player.lessons.Hide(InGameUIManager.Tutorials.JETPACK);
        player.jumpKey.Use();
    }

    /// <summary>
    /// The initial lift. It starts from the speed of the jump or fall, so that the movement is smooth. Only a fast
    /// fall is slowed at once.
    /// </summary>
    private float StartingLift()
    {
        var rise = player.gravity.Speed + player.jump.Speed + Lift;
        return Gravity.FullSpeed + MathF.Max(rise, -FastestCaughtFall);
    }

    public void Move()
    {
        if (IsThrusting)
            BurnFuel();
        else if (IsFlying && !player.ground.IsGrounded() && !player.ride.IsOn && player.landing.SecondsInAir > 0.2f
            && !player.posture.ChangesSlowly)
        {
            player.gunController?.PlayerIsFalling(true);
            player.gunController?.PlayerIsJumping(false);
        }

        if (IsAskedFor && !IsThrusting)
        {
            IsAskedFor = false;
            Start();
        }
        if (IsThrusting)
            Lift = Math.Clamp(player.ground.IsBlockedAbove() ? Lift : Lift + Time.Delta * Growth, 0, Fastest);
        else if (Lift != 0)
            Lift = Fade(Lift, Time.Delta);
    }

    /// <summary>What is left of a lift so many seconds after the thrust has ended.</summary>
    public static float Fade(float lift, float seconds) => MathF.Max(0, lift - seconds * (lift > 13 ? 20 : 15));

    private void BurnFuel()
    {
        if (!Tank.IsEmpty)
        {
            Tank.Burn(Time.Delta);
            if (Tank.IsLow)
                WarnOfLowFuel();
        }
        if (Tank.IsEmpty)
            Overheat();
    }

    private void Overheat()
    {
        Stop();
        player.StopRoutine(nameof(FadeSound));
        if (Loop != null)
        {
            Loop.Loop = false;
            Loop.Play(player.clips.JetPackOverheated);
        }
        IsAskedFor = false;
        Tank.Cooldown = Controls.jetpackRechargeCooldown;
        player.hover.EndBoost();
    }

    private void WarnOfLowFuel()
    {
        if (!mayWarn)
            return;
        if (player.gameCamAudioSource != null)
        {
            player.gameCamAudioSource.Loop = false;
            player.gameCamAudioSource.Play(player.clips.JetPackLowFuel);
        }
        Hud.ShowNotification(InGameUIManager.NotificationType.LowFuel, InGameUIManager.NotificationColor.Red, 0, 1.5f);
        mayWarn = false;
        player.CallLater(nameof(Controls.AuthorizeJetPackWarningSound), 6.5f);
    }

    /// <summary>A ceiling stops the lift, so that the player doesn't shoot up where it ends.</summary>
    public void LimitUnderCeiling()
    {
        if (!IsThrusting)
            return;
        if (player.ground.IsBlockedAbove())
        {
            wasUnderCeiling = true;
        }
        else if (wasUnderCeiling)
        {
            wasUnderCeiling = false;
            Lift = MathF.Min(Lift, Gravity.FullSpeed);
        }
    }

    /// <summary>Stops the rise after thrust has ended.</summary>
    public void EndRise()
    {
        if (Lift == 0 || IsThrusting || !HasJustStopped)
            return;
        HasJustStopped = false;
        if (player.gravity.Speed > -0.8f * Gravity.FullSpeed)
            Lift = MathF.Min(Lift, Gravity.FullSpeed);
    }

    /// <summary>The key was released: thrust ends, and the tank refills after a moment.</summary>
    public void Release()
    {
        if (!IsThrusting)
        {
            IsAskedFor = false;
            return;
        }
        Stop();
        Tank.Cooldown = Controls.jetpackRechargeCooldown / 2;
    }

    /// <summary>Stops it if it is thrusting.</summary>
    public void CutOff()
    {
        if (IsThrusting)
            Stop();
    }

    public void Stop()
    {
        IsThrusting = false;
        HasJustStopped = true;
        Sounds?.Get<AudioSource>()?.Play(player.clips.JetPackStop);
        player.StopRoutine(nameof(FadeSound));
        if (player.Object.ActiveInHierarchy)
            player.StartRoutine(FadeSound());
        else
            Controls.StopLoop(Loop);
        Utils.instance?.StopRumble(false, true);
        player.gunController?.IsUsingJetpack(false);
        if (player.ground.IsBlockedAbove())
            Lift = MathF.Min(Lift, Gravity.FullSpeed + 2);
        if (!player.landing.IsDone && (player.ground.Object.Exists() || player.ground.IsNear))
            player.landing.Set(true);
    }

    private IEnumerator<Wait> FadeSound()
    {
        yield return Wait.RealSeconds(0.2f);
        Controls.StopLoop(Loop);
    }

    /// <summary>Ends thrust and everything that would last until the landing.</summary>
    public void End()
    {
        Stop();
        IsFlying = false;
    }

    public void Land()
    {
        wasUnderCeiling = false;
        if (!IsFlying || IsThrusting)
            return;
        IsFlying = false;
        Lift = 0;
    }

    public void Recharge()
    {
        if (!IsThrusting && (player.ground.IsGrounded() || player.landing.IsDone || Tank.Cooldown <= 0))
            Hud.notices.Withdraw(InGameUIManager.NotificationType.LowFuel);
        if (!player.belongings.HasJetPack || IsThrusting || IsAskedFor || player.hover.IsOn
            || player.control.IsWatching)
            return;
        Tank.Recharge(Time.Delta);
        if (!isFuelShown || Tank.Remaining < Tank.Capacity || Hud.m_forcingStatsDisplay || Controls.Actions.Jump.IsHeld)
            return;
        isFuelShown = false;
        Hud.ShowFuelBar(false, 0.5f, 0);
    }

    public void Cool()
    {
        if (!IsThrusting && !IsAskedFor)
            Tank.Cool(Time.Delta);
    }

    /// <summary>He has it from now on.</summary>
    /// <param name="isKept">Also in the levels after this one.</param>
    public void Receive(bool hasSound, bool isKept)
    {
        if (isKept && player.IsInStory)
            GameProgress.HasJetPack.Value = true;
        player.belongings.HasJetPack = true;
        Sounds?.SetActive(true);
        if (hasSound)
            player.m_audioSource?.Play(player.clips.JetPackPickup);
    }

    /// <summary>It breaks: he has none any more.</summary>
    public void Break()
    {
        if (player.IsInStory)
            GameProgress.HasJetPack.Value = false;
        player.belongings.HasJetPack = false;
    }
}
