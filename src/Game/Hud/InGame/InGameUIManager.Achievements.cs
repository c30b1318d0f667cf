namespace Velorn.Game.Hud;

/// <summary>Notices for unlocked achievements, one after the other.</summary>
public sealed partial class InGameUIManager
{
    private const float AchievementTime = 4.5f, BetweenAchievements = 0.4f;

    public SceneObject achievementCard = null!;
    public Label achievementLabel = null!;

    private readonly Queue<string> achievements = [];
    private Routine? achievementRoutine;

    /// <summary>Seconds for which notices still wait, although they could be shown.</summary>
    private float achievementsHeld;

    /// <summary>Leaves the player in peace for some seconds, once notices can be shown again.</summary>
    public void HoldAchievements(float seconds) => achievementsHeld = seconds;

    public void AnnounceAchievement(string id)
    {
        achievements.Enqueue(id);
        if (achievementRoutine is null)
            achievementRoutine = StartRoutine(ShowAchievements());
    }

    /// <summary>Not during cinematics or fades, nor beside another notice about the same thing or a chapter's title.</summary>
    private bool MayAnnounce
    {
        get
        {
            if (!m_fadeFinished || IsDark || m_currentNotificationRoutine is { IsDone: false } || chapterDisplayObj.Active)
                return false;
            return PlayerControl.Instance is { } control
                ? !control.IsPaused && !control.IsWatching && !ScreenFade.IsUnderWay && !Session.IsChangingLevel
                : World.Scenes.Active.Index == (int)GameScene.Menu;
        }
    }

    private IEnumerator<Wait> ShowAchievements()
    {
        while (achievements.Count > 0)
        {
            while (!MayAnnounce || achievementsHeld > 0)
            {
                if (MayAnnounce)
                    achievementsHeld -= Time.RealDelta;
                yield return Wait.NextFrame;
            }
            var id = achievements.Dequeue();
            achievementLabel.Text = $"[9FB6B3]{Utils.GetLoc("AchievementUnlocked")}[-]\n{Utils.GetLoc("Achievement_" + id)}";
            achievementCard.Appear(0.4f);
            m_uiAudioSource.Play(m_notificationSound_positive);
            yield return Wait.RealSeconds(AchievementTime);
            achievementCard.Disappear(0.4f);
            yield return Wait.RealSeconds(BetweenAchievements);
        }
        achievementRoutine = null;
    }
}
