namespace Velorn.Game.Player;

/// <summary>The jetpack as something the player owns, and access to his <see cref="JetpackFlight"/>.</summary>
public sealed partial class Controls
{
    public const float m_defaultJetpackDuration = 4.5f;
    public const float jetpackRechargeCooldown = 0.5f;

    public void ActivateJetPack(bool sound, bool saveIt)
    {
        if (saveIt && IsInStory)
            GameProgress.HasJetPack.Value = true;
        belongings.HasJetPack = true;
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
        belongings.HasJetPack = false;
    }

    internal static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(InGameUIManager.NotificationType.JetpackIsBroken,
        InGameUIManager.NotificationColor.Red, 0, duration);

    internal void AuthorizeJetPackWarningSound() => jetpack.AllowWarning();

    public static float GetJetpackFuelSliderValue() => Instance is { belongings.HasJetPack: true } player ? player.jetpack.Tank.Level : 0;

    public void ShowJetPackTutorial() => Hud.ShowTutorial(InGameUIManager.Tutorials.JETPACK);

    public void HideJetpackTutorial() => Hud.HideTutorial(InGameUIManager.Tutorials.JETPACK, true);
}
