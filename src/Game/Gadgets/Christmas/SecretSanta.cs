namespace Velorn.Game.Gadgets;

/// <summary>A hidden item that unlocks the Christmas level.</summary>
public sealed class SecretSanta : Component
{
    protected override void OnEnable()
    {
        if (GameProgress.HasChristmas.Value)
            Deactivate();
    }

    public void CollidedWithPlayer()
    {
        Finds.TakeSanta();
        Deactivate();
    }

    public void Deactivate() => Object.SetActive(false);
}
