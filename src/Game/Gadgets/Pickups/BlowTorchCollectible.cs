namespace Velorn.Game.Gadgets;

/// <summary>
/// The blowtorch. It is placed enabled and hides itself at once. When something enables it again, the player
/// receives it.
/// </summary>
public sealed class BlowTorchCollectible : Component
{
    private bool firstEnable = true;

    protected override void OnEnable()
    {
        if (firstEnable)
        {
            firstEnable = false;
            return;
        }
        if (PlayerBelongings.Instance is { } belongings)
            belongings.HasBlowTorch = true;
        // At once: the achievement's card waits until this is read.
        BlowTorchAcquiredText();
        AchievementsController.Instance.Unlock("blowtorch");
    }

    protected override void OnStart() => Object.SetActive(false);

    public void BlowTorchAcquiredText() => Controls.Hud.ShowNotification(InGameUIManager.NotificationType.BlowTorchAcquired,
        InGameUIManager.NotificationColor.Blue, 0, 2);
}
