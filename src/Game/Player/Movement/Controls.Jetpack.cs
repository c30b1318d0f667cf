namespace Velorn.Game.Player;

/// <summary>The jetpack: holding the jump key in the air lifts the player while there is fuel.</summary>
public sealed partial class Controls
{
    public bool hasJetPack;

    /// <summary>The jetpack is thrusting.</summary>
    public bool m_isUsingJetPack;

    /// <summary>The jetpack was used since the last landing or jump.</summary>
    public bool m_isInJetpackSequence;

    public const float m_defaultJetpackDuration = 4.5f;
    public const float jetpackRechargeCooldown = 0.5f;

    public SceneObject? jetPackObject;
    public Light? jetpackLight;
    public ParticleSystem? jetpackParticles;
    public ParticleSystem? jetpackSparks;

    /// <summary>Thrust was requested; it starts in the next step.</summary>
    internal bool askToUseJetPack;
    internal bool canPlayJetPackWarningSound = true;
    internal readonly JetpackTank tank = new();

    public float currentJetpackRemainingDuration
    {
        get => tank.Remaining;
        set => tank.Remaining = value;
    }

    public float currentMaxJetpackDuration
    {
        get => tank.Capacity;
        set => tank.Capacity = value;
    }

    public float currentJetpackRechargeCooldown
    {
        get => tank.Cooldown;
        set => tank.Cooldown = value;
    }

    public void ActivateJetPack(bool sound, bool saveIt)
    {
        if (saveIt && IsInStory)
            GameProgress.HasJetPack.Value = true;
        hasJetPack = true;
        jetPackObject?.SetActive(true);
        if (sound)
            m_audioSource?.Play(clips.JetPackPickup);
    }

    public void DeactivateJetPack()
    {
        if (IsInStory)
            GameProgress.HasJetPack.Value = false;
    }

    public void BreakJetPack()
    {
        DeactivateJetPack();
        hasJetPack = false;
    }

    public void BreakJetpackPC()
    {
        GameProgress.IsJetPackBroken.Value = true;
        hasJetPack = false;
        Hud.CancelNotifications();
        ShowBrokenJetpack(4);
    }

    private static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(
        InGameUIManager.NotificationType.JetpackIsBroken, InGameUIManager.NotificationColor.Red, 0, duration, false);

    /// <summary>A press that can't start a jump requests thrust.</summary>
    private void TryToAskForJetpack()
    {
        if (askToUseJetPack || m_isUsingJetPack)
            return;
        var offGround = !IsCustomGrounded() && !playerOnMovingPlatform && !groundedValuesAreSet;
        if (!m_crouched && !offGround && !isWeakened && !m_isJumping)
            return;
        if (!hasJetPack || justStartedDoubleJump)
        {
            // In the changed state he has lost far more.
            if (Journey.Level.Start.HasFlag(Loadout.JetPack) && !soulEffectsActive)
                ShowBrokenJetpack(2);
        }
        else if ((!groundedValuesAreSet || !IsCustomGrounded() || m_isInJetpackSequence) && !TolerantJumpCheck())
        {
            askToUseJetPack = true;
        }
    }

    /// <summary>At the top of a jump, thrust starts if the key is still held.</summary>
    public void CheckForJetpackAndHoverWhileJumping()
    {
        if (hasJetPack && m_isJumping && m_jumpTime >= m_jumpHighestTime - 0.1f && !m_isUsingJetPack
            && !m_isInJetpackSequence && !IsCustomGrounded() && !groundedValuesAreSet
            && (Actions.Jump.IsHeld || fingerWithinJumpButton))
            askToUseJetPack = true;
    }

    /// <summary>The key was released: thrust ends, and the tank refills after a moment.</summary>
    private void ReleaseJetpack()
    {
        if (!m_isUsingJetPack)
        {
            askToUseJetPack = false;
            return;
        }
        StopJetPack();
        tank.Cooldown = jetpackRechargeCooldown / 2;
    }

    private void BurnFuel()
    {
        if (!tank.IsEmpty)
        {
            tank.Burn(Time.Delta);
            if (tank.IsLow)
                PlayJetPackWarningSound();
        }
        if (tank.IsEmpty)
            Overheat();
    }

    private void Overheat()
    {
        StopJetPack();
        StopRoutine(nameof(StopJetpackSoundRoutine));
        if (m_audioSourceAdditional2 != null)
        {
            m_audioSourceAdditional2.Loop = false;
            m_audioSourceAdditional2.Play(clips.JetPackOverheated);
        }
        askToUseJetPack = false;
        tank.Cooldown = jetpackRechargeCooldown;
        m_zeroGBoost = false;
    }

    /// <summary>Ends thrust and everything that would last until the landing.</summary>
    public void ResetJetpack()
    {
        StopJetPack();
        m_isInJetpackSequence = false;
    }

    public void CancelAnyJetpack()
    {
        if (m_isUsingJetPack)
            StopJetPack();
        ForgetJump();
    }

    private void RechargeJetpack()
    {
        if (!hasJetPack || m_isUsingJetPack || askToUseJetPack || isHovering
            || inKinematic || inCameraTransition || !tank.Recharge(Time.Delta))
            return;
        if (!Hud.m_forcingStatsDisplay && !Actions.Jump.IsHeld)
            Hud.ShowFuelBar(false, 0.5f, 0);
    }

    private void CoolJetpack()
    {
        if (!m_isUsingJetPack && !askToUseJetPack)
            tank.Cool(Time.Delta);
    }

    public void PlayJetPackWarningSound()
    {
        if (!canPlayJetPackWarningSound)
            return;
        if (gameCamAudioSource != null)
        {
            gameCamAudioSource.Loop = false;
            gameCamAudioSource.Play(clips.JetPackLowFuel);
        }
        Hud.ShowNotification(InGameUIManager.NotificationType.LowFuel, InGameUIManager.NotificationColor.Red, 0, 1.5f, false);
        canPlayJetPackWarningSound = false;
        CallLater(nameof(AuthorizeJetPackWarningSound), 6.5f);
    }

    internal void AuthorizeJetPackWarningSound() => canPlayJetPackWarningSound = true;

    public bool JetpackFuelIsLow() => tank.IsLow;

    public float GetJetPackFuel() => tank.Remaining;

    public float GetMaxJetPackFuel() => tank.Capacity;

    public bool GetJetPackPosession() => hasJetPack;

    public bool IsInJetpackSequence() => m_isInJetpackSequence;

    public static float GetJetpackFuelSliderValue() => Instance is { hasJetPack: true } player ? player.tank.Level : 0;

    public void ShowJetPackTutorial() => Hud.ShowTutorial(InGameUIManager.Tutorials.JETPACK);

    public void HideJetpackTutorial() => Hud.HideTutorial(InGameUIManager.Tutorials.JETPACK, true);
}
