namespace Velorn.Game.Player;

/// <summary>The player's health, its bar, and the heartbeat while it is low.</summary>
public sealed class PlayerHealth(Controls player)
{
    /// <summary>Points a second by which the bar follows the health.</summary>
    private const float EaseSpeed = 400;
    public const float BarDuration = 3;
    public const float EaseDelay = 0.5f;
    private const float BarStaysBelow = 30;

    public float Points, Full = 100;

    /// <summary>False from the moment of death; <see cref="IsAlive"/> also asks for health.</summary>
    public bool Lives;

    /// <summary>Health at or below this value counts as low.</summary>
    public float Low = 40;

    /// <summary>Seconds until the bar hides.</summary>
    public float BarSeconds = 4;

    /// <summary>The health as the bar shows it: it follows the real one, after a short pause when he is healed.</summary>
    public float Shown;

    /// <summary>Seconds until the bar begins to follow.</summary>
    public float EaseWait;

    public bool IsBarShown;

    public AudioSource? Heartbeat;

    /// <summary>Played in addition to a cry of pain.</summary>
    public AudioSource? Pain;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static PlayerHealth? Instance => Controls.Instance?.health;

    public bool IsAlive => Lives && Whole > 0;

    /// <summary>The health as it is shown: whole points, rounded up.</summary>
    public float Whole => MathF.Ceiling(Points);

    /// <summary>As the journey left him.</summary>
    public void Begin(Journey journey)
    {
        var isNewGame = Controls.IsLaunchingNewGame;
        Lives = true;
        Low = 34;
        Points = Full;
        if (journey.Level.IsStory && !Session.IsSingleChapter && !isNewGame)
            player.RestoreHealthFromSave();
        Shown = Points;
        BarSeconds = BarDuration;
        IsBarShown = !isNewGame && !(journey.Level.BeginsStory && Level.IsFirstRoom(journey.Checkpoint));
    }

    private static InGameUIManager Hud => Controls.Hud;

    private Clock Time => player.World.Time;

    public void Ease()
    {
        if (Shown != Points)
        {
            if (EaseWait > 0)
                EaseWait = MathF.Max(0, EaseWait - Time.Delta);
            else
                Shown = Smoothing.MoveTowards(Shown, Points, EaseSpeed * Time.Delta);
            return;
        }
        if (BarSeconds <= 0 || TimeManipulator.IsRunning)
            return;
        BarSeconds -= Time.Delta;
        if (BarSeconds > 0 || Points <= BarStaysBelow)
            return;
        ShowBar(false);
        BarSeconds = 0;
    }

    /// <summary>All damage to the player goes through this method.</summary>
    public void Damage(int damage, bool _authorizePhysDeathCam, bool notifyPlayer, Harm? by = null)
    {
        if (!player.CanKillPlayer)
            return;
        var before = Points;
        Points -= damage;
        if (IsLow() && before > Low && Points > 0)
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.LowHealth, InGameUIManager.NotificationColor.Red, 0, 2, ignoreTimeScale: true);
            BeatHeart();
        }
        // What he reads and sees of his health is true at once.
        Hud.notices.Withdraw(InGameUIManager.NotificationType.HealthFull);
        EaseWait = 0;
        ShowBarForAWhile();
        if (Points <= 0)
        {
            Points = 0;
            player.KillCharacter(_authorizePhysDeathCam);
        }
        else if (notifyPlayer || IsLow() && Points < 10)
        {
            Utils.instance?.RumbleSequence(0.3f, 200, 200, 0.5f, 0.2f, 0.5f, 0.2f);
            player.m_hurtSoundsAudioSource?.Play(player.GetRandomHurtSound());
        }
        if (notifyPlayer || IsLow() && Points < 20)
            player.Flash("Hurt", by);
    }

    public void Damage(int damage) => Damage(damage, true, true);

    public void Damage(int damage, Harm by, bool cries = true) => Damage(damage, true, cries, by);

    /// <summary>A beam of light harms him.</summary>
    public void Burn(float damage, Harm? by = null)
    {
        Damage((int)MathF.Ceiling(damage), true, true, by);
        PlayPain(player.GetRandomLaserDmgAdditionalSound());
        if (Controls.IsInHalloweenEvent())
            HalloweenManager.OnPlayerHitByLaser();
    }

    public void ShowBar(bool state)
    {
        IsBarShown = state;
        Hud.ShowHealthBar(state, false);
    }

    public void KeepBar() => BarSeconds = BarDuration;

    public void ShowBarForAWhile()
    {
        ShowBar(true);
        KeepBar();
    }

    public bool MustShowBar()
    {
        if (!IsAlive || player.control.IsInCinematic || player.control.IsInMiniGame)
            return false;
        return IsLow() || MathF.Abs(Shown - Points) > 1e-3f || TimeManipulator.IsRunning;
    }

    public bool IsLow() => Points <= Low;

    public void BeatHeart()
    {
        player.CancelCalls(nameof(Controls.OnHasNormalHealth));
        ShowBar(true);
        var isFast = TimeManipulator.IsRunning && TimeManipulator.Instance is { m_inPlayerPosession: true };
        Controls.PlayLoop(Heartbeat, isFast ? player.clips.FastHeartbeat : player.clips.SlowHeartbeat);
    }

    public void PlayPain(AudioClip? clip)
    {
        if (clip == null || Pain is not { IsPlaying: false } source)
            return;
        source.Loop = false;
        source.PlayOnce(clip);
    }

    /// <summary>Heals a little without a flash, as a heal zone does.</summary>
    public void HealLittle(int _healVal)
    {
        EaseWait = 0;
        var wasLow = IsLow();
        Heal(_healVal);
        if (wasLow && !IsLow())
            player.OnHasNormalHealth(false);
    }

    public void Heal(int points)
    {
        Points = MathF.Min(Points + points, Full);
        ShowBarForAWhile();
    }
}
