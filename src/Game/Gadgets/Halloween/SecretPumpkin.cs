namespace Velorn.Game.Gadgets;

/// <summary>A hidden item that unlocks the Halloween level.</summary>
public sealed class SecretPumpkin : Component
{
    protected override void OnEnable()
    {
        if (GameProgress.HasHalloween.Value)
            Deactivate();
    }

    public void CollidedWithPlayer()
    {
        Finds.TakePumpkin();
        Deactivate();
    }

    public void Deactivate() => Object.SetActive(false);
}
