/*
 * Queues achievement ids and shows them on one shared card. AnnounceAchievement adds an id and
 * starts the ShowAchievements routine if none is running; the routine empties the queue and then
 * clears its own handle.
 */
namespace Velorn.Game.Hud;

/// <summary>Tells what was just achieved, one after the other, out of the way of everything else.</summary>
public sealed partial class InGameUIManager
{
    private const float AchievementTime = 4.5f, BetweenAchievements = 0.4f;

    public SceneObject achievementCard = null!;
    public Label achievementLabel = null!;

    private readonly Queue<string> achievements = [];
    private Routine? achievementRoutine;

    public void AnnounceAchievement(string id)
    {
        achievements.Enqueue(id);
        if (achievementRoutine is null)
            achievementRoutine = StartRoutine(ShowAchievements());
    }

    private IEnumerator<Wait> ShowAchievements()
    {
        while (achievements.TryDequeue(out var id))
        {
            achievementLabel.Text = $"[9FB6B3]{Utils.GetLoc("AchievementUnlocked")}[-]\n{Utils.GetLoc("Achievement_" + id)}";
            achievementCard.Appear(0.4f);
            m_uiAudioSource.Play(m_notificationSound_positive);
            yield return Wait.RealSeconds(AchievementTime);
            achievementCard.Disappear(0.4f);
            // Of two ids announced together, the second card comes 4.5 + 0.4 = 4.9 real seconds
            // after the first.
            yield return Wait.RealSeconds(BetweenAchievements);
        }
        // While this handle is set, an announcement is only queued; left set, it would keep later
        // ones from starting a routine.
        achievementRoutine = null;
    }
}
