namespace Velorn.Game.Player;

/// <summary>Hovering slows a fall for a few seconds. No level uses it at present.</summary>
internal sealed class Hovering(Controls player)
{
    public bool IsOn { get; private set; }

    public float Seconds { get; private set; }

    /// <summary>How much of its time is left, from 0 to 1.</summary>
    public float Left => 1 - Seconds / Controls.hoverMaxDuration;

    /// <summary>The jetpack pushes the player through a room without gravity.</summary>
    public bool IsBoosting { get; private set; }

    private Clock Time => player.World.Time;

    /// <summary>He sees for a moment that it is ready.</summary>
    public void SwitchOn()
    {
        Skills.Present.WantsHover = true;
        Controls.Hud.ShowHoverGauge();
        if (Left >= 1)
            Controls.Hud.CallLater(nameof(InGameUIManager.HideHoverGauge), 1.5f);
    }

    public void SwitchOff()
    {
        Skills.Present.WantsHover = false;
        Controls.Hud.HideHoverGauge();
    }

    public void Boost()
    {
        IsBoosting = true;
        player.jetpack.StartSoon();
    }

    public void EndBoost() => IsBoosting = false;

    public IEnumerator<Wait> Run(float delay)
    {
        while (player.jetpack.IsThrusting || (Controls.IsInverted ? player.finalMovement.Y <= 1 : player.finalMovement.Y >= -1))
            yield return Wait.NextFrame;
        yield return Wait.NextFrame;

        var slowly = Begin();
        while (IsOn)
        {
            if (!player.control.IsPaused && !GoOn(slowly))
                yield break;
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Answers whether the player falls so fast that gravity must fade slowly.</summary>
    private bool Begin()
    {
        var slowly = !player.jetpack.IsThrusting && MathF.Abs(player.finalMovement.Y) > 5;
        IsOn = true;
        if (Controls.Hud.IsTutorialActive(InGameUIManager.Tutorials.HOVER1))
            player.lessons.EndHovering();
        player.jetpack.Tank.Cooldown = Controls.jetpackRechargeCooldown;
        player.jump.Stop();
        player.jetpack.LoseLift();
        player.ride.LoseMomentum();
        player.walk.Hover(player.GetHoverAccel(), player.GetHoverDecel(), 0.8f * player.walk.Speed * player.GetSpeedUpgradeMultiplier());
        player.gravity.Multiplier = slowly ? 0.3f : 0.15f;
        return slowly;
    }

    /// <summary>False once the time is up.</summary>
    private bool GoOn(bool slowly)
    {
        Seconds += Time.RealDelta;
        player.gravity.Multiplier = Math.Clamp(
            Smoothing.MoveTowards(player.gravity.Multiplier, Controls.m_hoverModeTargetGravityMultiplier, Time.RealDelta * (slowly ? 1.5f : 0.5f)),
            Controls.m_hoverModeTargetGravityMultiplier, Controls.originalGravityMultiplier);
        if (player.gravity.Multiplier <= Controls.m_hoverModeTargetGravityMultiplier)
        {
            player.jump.LoseSpeed();
            player.jetpack.LoseLift();
        }
        return Seconds < Controls.hoverMaxDuration;
    }
}
