namespace Velorn.Game.Player;

/// <summary>The jetpack as something the player owns, and access to his <see cref="JetpackFlight"/>.</summary>
public sealed partial class Controls
{
    public const float m_defaultJetpackDuration = 4.5f;
    public const float jetpackRechargeCooldown = 0.5f;

    internal static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(InGameUIManager.NotificationType.JetpackIsBroken,
        InGameUIManager.NotificationColor.Red, 0, duration);

    internal void AuthorizeJetPackWarningSound() => jetpack.AllowWarning();

    public static float GetJetpackFuelSliderValue() => Instance is { belongings.HasJetPack: true } player ? player.jetpack.Tank.Level : 0;
}
