/*
 * Chooses hover rates by upgrade level and ends a boost together with the jetpack thrust that goes
 * with it.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Hovering"/>, and floating without gravity. No level uses them at present.</summary>
public sealed partial class Controls
{
    public const float m_hoverAcceleration_1 = 0.3f;
    public const float m_hoverAcceleration_2 = 0.6f;
    public const float m_hoverAcceleration_3 = 0.3f;
    public const float m_hoverDeceleration_1 = 5;
    public const float m_hoverDeceleration_2 = 5;
    public const float m_hoverDeceleration_3 = 5;
    public const float m_hoverModeTargetGravityMultiplier = 0.025f;

    /// <summary>
    /// Levels other than 2 and 3, such as 0 or 1, get the first rate.
    /// </summary>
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

    public void StopZeroGBoost()
    {
        hover.EndBoost();
        jetpack.Forget();
        jetpack.Stop();
        // Half the usual pause: 0.5 / 2 = 0.25.
        jetpack.Tank.Cooldown = jetpackRechargeCooldown / 2;
    }

    /// <summary>
    /// Without a running boost, jetpack and cooldown stay untouched, so this can be called at any
    /// time.
    /// </summary>
    public void CancelAnyZeroGMovements()
    {
        if (hover.IsBoosting)
            StopZeroGBoost();
    }
}
