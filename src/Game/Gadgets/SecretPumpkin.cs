namespace Velorn.Game.Gadgets;

/// <summary>Hidden in a chapter; finding it opens the Halloween level.</summary>
public sealed class SecretPumpkin : Component
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player")
            return;
        Controls.Instance?.OnSecretPumpkingPickup(this);
        Object.SetActive(false);
    }
}
