namespace Velorn.Game.Gadgets;

/// <summary>A pair of boots to find as a present.</summary>
public sealed class Wellies : Component
{
    private static readonly Vector3 spin = new(20, 70, 20);

    public string[] dialogs = [];

    /// <summary>Seconds before the dialog.</summary>
    public float delay;

    protected override void OnFrame() => Object.LocalRotation *= Angles.FromEuler(spin * Time.Delta);

    public void Pickup()
    {
        InGameUIManager.Instance.PlayDialog(dialogs, delay);
        AchievementsController.Instance.Unlock("gift");
        GameProgress.HasGift(Object.Name).Value = true;
        Object.Destroy();
    }
}
