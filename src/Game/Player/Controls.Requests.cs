namespace Velorn.Game.Player;

/// <summary>Keys for other things than movement: skipping a cinematic, and the statistics.</summary>
public sealed partial class Controls
{
    internal static void Notify(InGameUIManager.NotificationType type) =>
        Hud.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, 1.7f);

    /// <summary>Seconds for which the key must be held: it is also the key for reading one's task.</summary>
    private const float SkipTime = 0.7f;

    private float skipHeld;

    private void HandleCutsceneSkip()
    {
        var isHeld = control.IsInCinematic && Actions.SkipCutscene.IsHeld && (skipHeld > 0 || Actions.SkipCutscene.WasPressed);
        skipHeld = isHeld ? skipHeld + Time.RealDelta : 0;
        Hud.ShowSkipping(skipHeld / SkipTime);
        if (skipHeld < SkipTime)
            return;
        skipHeld = 0;
        cinematics.Skip();
    }

    private void HandleShowStats()
    {
        if (!Actions.ShowStats.WasReleased)
            return;
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SHOW_STATS))
            lessons.Hide(InGameUIManager.Tutorials.SHOW_STATS);
        if (control.IsInMiniGame || !control.MayAct || !cinematics.LetsPlay()
            || FrontEnd is { IsInGame: false })
            return;

        // The statistics that show by themselves at a level's start stay.
        var isSwallowed = isInitialShowStats && belongings.IsTaserOut && Hud.m_forcingStatsDisplay;
        isInitialShowStats = false;
        if (isSwallowed)
            return;
        if (Hud.m_forcingStatsDisplay && gunController is { m_isAiming: false } && !gunController.IsRequestingToAim())
            ForceHideTaser();
        Hud.ShowStats(0, 7, false);
    }
}
