namespace Velorn.Game.Player;

/// <summary>Keys for other things than movement: skipping a cinematic, and the statistics.</summary>
public sealed partial class Controls
{
    internal static void Notify(InGameUIManager.NotificationType type) =>
        Hud.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, 1.7f);

    private void HandleCutsceneSkip()
    {
        if (inKinematic && Actions.SkipCutscene.WasPressed)
            cinematics.Skip();
    }

    private void HandleShowStats()
    {
        if (!Actions.ShowStats.WasReleased)
            return;
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SHOW_STATS))
            HideStatsTutorial();
        if (inMiniGame || !canControl || !cinematics.LetsPlay()
            || FrontEnd is { IsInGame: false })
            return;

        // The statistics that show by themselves at a level's start stay.
        var isSwallowed = isInitialShowStats && gunActivated && Hud.m_forcingStatsDisplay;
        isInitialShowStats = false;
        if (isSwallowed)
            return;
        if (Hud.m_forcingStatsDisplay && gunController is { m_isAiming: false } && !gunController.IsRequestingToAim())
            ForceHideTaser();
        Hud.ShowStats(0, 7, false);
    }
}
