namespace Velorn.Game.Hud;

/// <summary>One-line notices in one slot: a new one takes the place of the old, and one on screen is never restarted.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>Recordings in the whole game.</summary>
    private const int TotalRecordings = 15;

    private const float BesideTitle = 470;

    /// <summary>The one on screen; none while it still waits.</summary>
    public NotificationType m_currentNotification;

    /// <summary>Below the upper edge; in a film, below its band.</summary>
    internal const float NoticePlace = -44;

    public Panel notificationPanel = null!;
    public Sprite notificationBackground = null!;
    public Label notificationLabel = null!;
    public AudioClip? m_notificationSound_normal;
    public AudioClip? m_notificationSound_bad;
    public AudioClip? m_notificationSound_positive;

    private Routine? m_currentNotificationRoutine;

    public static int GetTotalGameRecs() => TotalRecordings;

    /// <param name="_ignoreTimeScale">Counted in real time; a pause holds it up all the same, but for the notices of the menus.</param>
    public void ShowNotification(NotificationType _type, NotificationColor _color, float delay, float duration, bool _ignoreTimeScale)
    {
        if (Controls.isLoadingNextChapter || _type == NotificationType.None || _type == m_currentNotification)
            return;
        StopRoutine(m_currentNotificationRoutine);
        m_currentNotificationRoutine = StartRoutine(DisplayNotificationRoutine(_type, _color, delay, duration, _ignoreTimeScale));
    }

    /// <summary>Empties the slot, also of a notice that still waits.</summary>
    public void CancelNotifications()
    {
        StopRoutine(m_currentNotificationRoutine);
        ClearNotice();
    }

    public void HideAllNotifications()
    {
        if (m_currentNotification != NotificationType.None)
            CancelNotifications();
    }

    /// <summary>Notices of the menus show although a pause has taken the panel away.</summary>
    public bool ShouldDisplayNotificationOverMainMenu(NotificationType _type)
    {
        var isOver = _type is NotificationType.ControllerConnected or NotificationType.ControllerDisconnected
            or NotificationType.QuickLoadNotAvailable or NotificationType.QuickSaveNotAvailable or NotificationType.QuickSaveNotFound
            or NotificationType.ColorIsLocked or NotificationType.ANDROID_4K_NOTICE or NotificationType.VelornoweenIsLocked
            or NotificationType.VelornXMASIsLocked;
        notificationPanel.Enabled |= isOver;
        return isOver;
    }

    private IEnumerator<Wait> DisplayNotificationRoutine(
        NotificationType type, NotificationColor color, float delay, float duration, bool ignoreTimeScale)
    {
        var isReal = ignoreTimeScale || TimeManipulator.IsRunning;
        ClearNotice();
        if (!isReal)
            yield return Wait.Seconds(delay);
        for (var left = isReal ? delay : 0; left > 0; left -= Passed(whileNobodyPlays: false))
            yield return Wait.NextFrame;

        m_currentNotification = type;
        ShowNotice(type, color, isReal);
        for (var left = duration + 0.5f; left > 0; left -= Passed(whileNobodyPlays: true))
            yield return Wait.NextFrame;
        // While it goes it may already be asked for again.
        m_currentNotification = NotificationType.None;
        notificationPanel.Object.Disappear();

        float Passed(bool whileNobodyPlays)
        {
            if (!isReal)
                return Time.Delta;
            var goesOn = Controls.Instance is { } player ? !player.pause : whileNobodyPlays;
            return goesOn || ShouldDisplayNotificationOverMainMenu(type) ? Time.RealDelta : 0;
        }
    }

    private void ShowNotice(NotificationType type, NotificationColor color, bool isReal)
    {
        var (background, text, sound) = color switch
        {
            NotificationColor.Red => (new Colour(1, 0.47f, 0.47f), "[FFEEEE]", m_notificationSound_bad),
            NotificationColor.Green => (new Colour(0.51f, 1, 0.635f), "[DDFFDD]", m_notificationSound_positive),
            NotificationColor.Orange => (new Colour(1, 0.706f, 0.412f), "[FFF9E6]", m_notificationSound_normal),
            _ => (new Colour(0.345f, 0.89f, 1), "[AAFFFF]", m_notificationSound_normal),
        };
        notificationBackground.Colour = background;
        notificationLabel.Get<Typewriter>()!.Write($"{text}{GetNotificationText(type)}[-]");
        notificationBackground.Size = notificationLabel.TextSize + new Vector2(2 * Theme.Margin, 2 * Theme.Gap);
        notificationPanel.Enabled |= isReal;
        // The pages of the menu have their titles on the left.
        var isOverPage = MenuController.GetInstance() is { LeavesPlayerAlone: false };
        notificationPanel.Object.LocalPosition = new Vector3(isOverPage ? BesideTitle : 0, NoticePlace - (KineBandsDisplayed ? HudTemplate.BandHeight : 0), 0);
        notificationPanel.Object.Appear();
        if (type is not (NotificationType.Checkpoint or NotificationType.LowFuel))
            m_uiAudioSource.Play(sound);
    }

    private void ClearNotice()
    {
        notificationPanel.Object.SetActive(false);
        m_currentNotification = NotificationType.None;
    }
}
