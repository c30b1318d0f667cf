namespace Velorn.Game.Gadgets;

/// <summary>Hidden in a chapter; finding it opens the Halloween level for good.</summary>
public sealed class SecretPumpkin : Component
{
    protected override void OnEnable()
    {
        if (MenuController.HalloweenUnlocked())
            Deactivate();
    }

    public void CollidedWithPlayer()
    {
        if (Controls.Instance is not { } player)
            return;
        player.OnSecretPumpkingPickup(this);
        Deactivate();
    }

    public void Deactivate() => Object.SetActive(false);
}
