namespace Velorn.Game.Gadgets;

/// <summary>Hidden in a chapter; finding it opens the Christmas level.</summary>
public sealed class SecretSanta : Component
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "Player")
            return;
        Controls.Instance?.OnSecretSantaPickup(this);
        Object.SetActive(false);
    }
}
