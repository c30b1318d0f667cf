namespace Velorn.Game.Player;

/// <summary>Keys for other things than movement: skipping a cinematic, the statistics, respawning.</summary>
public sealed partial class Controls
{
    /// <summary>Seconds for which an event's result must have stood without a button held.</summary>
    private const float ReleasedFor = 0.6f;

    private float quietSinceDeath;
    private bool isResultRead;

    internal static void Notify(InGameUIManager.NotificationType type) =>
        Hud.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, 1.7f, false);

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

    private void HandleRespawnInput()
    {
        // Whoever dies shooting must see what the round brought before a click can begin the next.
        if (Journey.Level.IsEvent)
        {
            quietSinceDeath = !canRequestToRespawn || Actions.Shoot.IsHeld || Actions.Respawn.IsHeld ? 0 : quietSinceDeath + Time.Delta;
            isResultRead |= quietSinceDeath > ReleasedFor;
            if (!isResultRead)
                return;
        }
        if (canRequestToRespawn && (Actions.Respawn.WasPressed || Actions.Shoot.WasPressed))
            respawn.Ask();
    }
}
