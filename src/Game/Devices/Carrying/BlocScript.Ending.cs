/*
 * Ends the thing for good. StartDisappear sets m_isDisappearing and starts a routine that takes it
 * out of the hands, stops its physics, shrinks it and calls DestroyMe. RespawnOrEnd calls
 * DestroyMe directly where no respawn is authorized. While the flag is set, RespawnCubeNow does
 * nothing.
 */
namespace Velorn.Game.Devices;

/// <summary>Things that must not be taken along disappear from the player's hands.</summary>
public sealed partial class BlocScript
{
    public bool m_isDisappearing;

    public void StartDisappear()
    {
        if (m_isDisappearing || !Object.ActiveInHierarchy)
            return;
        m_isDisappearing = true;
        // A height check during the shrinking could otherwise reach DestroyMe early, where no
        // respawn is authorized.
        CancelCalls(nameof(CheckForRespawn));
        StartRoutine(DisappearRoutine());
    }

    private IEnumerator<Wait> DisappearRoutine()
    {
        targetScale = Object.LocalScale;
        if (activated)
            Release();
        CancelCalls(nameof(CheckForRespawn));
        if (m_boxCollider.Exists())
            m_boxCollider.Enabled = false;
        LeavePlate();
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = true;
        HidePrompt();
        yield return Wait.Seconds(0.2f);
        SayUnauthorized();
        Object.TweenScale(Vector3.Zero, 0.5f).InGameTime();
        // Lasts as long as the tween, so the thing is destroyed about 0.7 s after the start, when
        // it has no size left.
        yield return Wait.Seconds(0.5f);
        m_isDisappearing = false;
        DestroyMe();
    }

    /// <summary>Destroys it for good.</summary>
    public void DestroyMe()
    {
        // After DisappearRoutine the red notice, set for 2 s, is only 0.5 s old, so the blue one
        // is left out.
        if (Hud.m_currentNotification != InGameUIManager.NotificationType.UnauthorizedObject)
            Notify(EndNotice, InGameUIManager.NotificationColor.Blue, 3);
        if (activated)
            Release();
        CancelCalls(nameof(CheckForRespawn));
        Object.Destroy();
    }

    private static void SayUnauthorized()
    {
        Hud.CancelNotifications();
        Notify(InGameUIManager.NotificationType.UnauthorizedObject, InGameUIManager.NotificationColor.Red, 2);
    }

    private InGameUIManager.NotificationType EndNotice =>
        isPowerCore ? InGameUIManager.NotificationType.PowerCoreDestroyed
        : isTablet && isEncryptionKey ? InGameUIManager.NotificationType.EncKeyDestroyed
        : isTablet ? InGameUIManager.NotificationType.TabletDestroyed
        : isMirror ? InGameUIManager.NotificationType.MirrorDestroyed
        : InGameUIManager.NotificationType.CubeDestroyed;
}
