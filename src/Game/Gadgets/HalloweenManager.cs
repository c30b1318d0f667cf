/*
 * Keeps the level's score on the instance last created, which static callers reach through a
 * null-checked property, and schedules the leaderboard after a death.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Runs the Halloween level.</summary>
public sealed class HalloweenManager : Component
{
    private const int LaserHitPenalty = 15;

    private static HalloweenManager? instance;

    public string leaderboardID = "halloween";
    public int score;

    public static HalloweenManager? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    public static void OnPlayerHitByLaser()
    {
        // Without a live manager a hit costs nothing; otherwise the score may go below zero, as 10
        // becomes -5.
        if (Instance is { } running)
            running.score -= LaserHitPenalty;
    }

    public void OnPlayerDeath()
    {
        if (Controls.Instance is { } player)
            player.CallLater(nameof(player.ShowHalloweenLB), 3);
    }
}
