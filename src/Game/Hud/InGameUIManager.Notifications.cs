namespace Velorn.Game.Hud;

/// <summary>One-line notices, one at a time.</summary>
public sealed partial class InGameUIManager
{
    public NotificationType m_currentNotification;

    public void ShowNotification(NotificationType type, NotificationColor color, float delay, float duration, bool ignoreTimeScale) =>
        m_currentNotification = type;

    public void CancelNotifications() => m_currentNotification = NotificationType.None;

    public void HideAllNotifications() => CancelNotifications();
}
