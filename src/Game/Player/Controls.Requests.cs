namespace Velorn.Game.Player;

/// <summary>Keys that ask for something other than movement: skipping, the statistics, coming back to life.</summary>
public sealed partial class Controls
{
    internal static void Notify(InGameUIManager.NotificationType type) =>
        Hud.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, 1.7f, false);

    private void HandleCutsceneSkip()
    {
        if (inKinematic && Actions.SkipCutscene.WasPressed)
            SkipCurrentCutscene();
    }

    private void HandleShowStats()
    {
        if (!Actions.ShowStats.WasReleased)
            return;
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SHOW_STATS))
            HideStatsTutorial();
        if (inMiniGame || !canControl || !NotInCutsceneOrIsSkipped()
            || FrontEnd is { m_gameState: not MenuController.GameState.IN_GAME })
            return;

        // What shows by itself as a level begins is not taken away by who asks for it just then.
        var isSwallowed = isInitialShowStats && gunActivated && Hud.m_forcingStatsDisplay;
        isInitialShowStats = false;
        if (isSwallowed)
            return;
        if (Hud.m_forcingStatsDisplay && gunController is { m_isAiming: false } && !gunController.IsRequestingToAim())
            ForceHideTaser();
        Hud.ShowStats(0, 7, false);
    }

    private void HandleRespawnInput()
    {
        if (canRequestToRespawn && (Actions.Respawn.WasPressed || Actions.Shoot.WasPressed))
            respawn.Ask();
    }
}
