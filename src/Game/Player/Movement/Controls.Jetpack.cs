namespace Velorn.Game.Player;

/// <summary>The jetpack as something the player owns, and access to his <see cref="JetpackFlight"/>.</summary>
public sealed partial class Controls
{
    public bool hasJetPack;

    public bool m_isUsingJetPack => jetpack.IsThrusting;

    public bool m_isInJetpackSequence => jetpack.IsFlying;

    public const float m_defaultJetpackDuration = 4.5f;
    public const float jetpackRechargeCooldown = 0.5f;

    public float currentJetpackRemainingDuration => jetpack.Tank.Remaining;

    public float currentMaxJetpackDuration => jetpack.Tank.Capacity;

    public void ActivateJetPack(bool sound, bool saveIt)
    {
        if (saveIt && IsInStory)
            GameProgress.HasJetPack.Value = true;
        hasJetPack = true;
        jetpack.Sounds?.SetActive(true);
        if (sound)
            m_audioSource?.Play(clips.JetPackPickup);
    }

    public void DeactivateJetPack()
    {
        if (IsInStory)
            GameProgress.HasJetPack.Value = false;
    }

    public void BreakJetPack()
    {
        DeactivateJetPack();
        hasJetPack = false;
    }

    internal static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(InGameUIManager.NotificationType.JetpackIsBroken,
        InGameUIManager.NotificationColor.Red, 0, duration);

    public void StopJetPack() => jetpack.Stop();

    internal void AuthorizeJetPackWarningSound() => jetpack.AllowWarning();

    public bool JetpackFuelIsLow() => jetpack.Tank.IsLow;

    public static float GetJetpackFuelSliderValue() => Instance is { hasJetPack: true } player ? player.jetpack.Tank.Level : 0;

    public void ShowJetPackTutorial() => Hud.ShowTutorial(InGameUIManager.Tutorials.JETPACK);

    public void HideJetpackTutorial() => Hud.HideTutorial(InGameUIManager.Tutorials.JETPACK, true);
}
