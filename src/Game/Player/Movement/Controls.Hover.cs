namespace Velorn.Game.Player;

/// <summary>Hovering and floating without gravity. No level uses them at present.</summary>
public sealed partial class Controls
{
    public const float m_hoverAcceleration_1 = 0.3f;
    public const float m_hoverAcceleration_2 = 0.6f;
    public const float m_hoverAcceleration_3 = 0.3f;
    public const float m_hoverDeceleration_1 = 5;
    public const float m_hoverDeceleration_2 = 5;
    public const float m_hoverDeceleration_3 = 5;
    public const float m_hoverModeTargetGravityMultiplier = 0.025f;
    public static readonly Colour hoverColor = Colour.White;

    public bool m_zeroGBoost;

    internal bool isHovering;
    internal float currentHoverTime;

    public IEnumerator<Wait> StartHoverModeRoutine(float delay)
    {
        while (m_isUsingJetPack || (IsInverted ? finalMovement.Y <= 1 : finalMovement.Y >= -1))
            yield return Wait.NextFrame;
        yield return Wait.NextFrame;

        var slowly = BeginHovering();
        while (isHovering)
        {
            if (!pause && !HoverOn(slowly))
                yield break;
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Answers whether the player falls so fast that gravity must fade slowly.</summary>
    private bool BeginHovering()
    {
        var slowly = !m_isUsingJetPack && MathF.Abs(finalMovement.Y) > 5;
        isHovering = true;
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.HOVER1))
            HideHoverLevel1Tutorial();
        tank.Cooldown = jetpackRechargeCooldown;
        StopJumpProcess();
        m_jetpackMovement.Y = 0;
        m_movingPlatformMomentumMovement = Vector3.Zero;
        (m_currentWalkingAcceleration, m_currentWalkingDeceleration) = (GetHoverAccel(), GetHoverDecel());
        var fastest = 0.8f * forwardSpeed * GetSpeedUpgradeMultiplier();
        if (m_walkingMovement.Length() > fastest)
            m_walkingMovement = Unit(m_walkingMovement) * fastest;
        m_gravityMultiplier = slowly ? 0.3f : 0.15f;
        if (jetpackLight != null)
        {
            jetpackLight.Enabled = true;
            jetpackLight.Colour = hoverColor;
        }
        return slowly;
    }

    /// <summary>False once the time is up.</summary>
    private bool HoverOn(bool slowly)
    {
        currentHoverTime += Time.RealDelta;
        m_gravityMultiplier = Math.Clamp(
            Smoothing.MoveTowards(m_gravityMultiplier, m_hoverModeTargetGravityMultiplier, Time.RealDelta * (slowly ? 1.5f : 0.5f)),
            m_hoverModeTargetGravityMultiplier, originalGravityMultiplier);
        if (m_gravityMultiplier <= m_hoverModeTargetGravityMultiplier)
            m_jumpingMovement = m_jetpackMovement = Vector3.Zero;
        return currentHoverTime < hoverMaxDuration;
    }

    public float GetHoverAccel() => m_currentHoverUpgradeLevel switch
    {
        2 => m_hoverAcceleration_2,
        3 => m_hoverAcceleration_3,
        _ => m_hoverAcceleration_1,
    };

    public float GetHoverDecel() => m_currentHoverUpgradeLevel switch
    {
        2 => m_hoverDeceleration_2,
        3 => m_hoverDeceleration_3,
        _ => m_hoverDeceleration_1,
    };

    public void StartZeroGBoost()
    {
        m_zeroGBoost = true;
        askToUseJetPack = true;
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.ZERO_G_BOOST))
            Hud.HideTutorial(InGameUIManager.Tutorials.ZERO_G_BOOST, true);
    }

    public void StopZeroGBoost()
    {
        m_zeroGBoost = askToUseJetPack = false;
        StopJetPack();
        tank.Cooldown = jetpackRechargeCooldown / 2;
    }

    public void CancelAnyZeroGMovements()
    {
        if (m_zeroGBoost)
            StopZeroGBoost();
    }

    public void ShowZeroGBoostTutorial()
    {
        GameProgress.KnowsFloatingBoost.Value = true;
        Hud.ShowTutorial(InGameUIManager.Tutorials.ZERO_G_BOOST);
    }
}
