namespace Velorn.Game.Gadgets;

/// <summary>A pair of boots that somebody has left as a gift. It turns in the air until the player comes there.</summary>
public sealed class Wellies : Component
{
    private static readonly Vector3 spin = new(20, 70, 20);

    public string[] dialogs = [];

    /// <summary>Seconds before it is spoken of.</summary>
    public float delay;

    protected override void OnFrame() => Object.LocalRotation *= Angles.FromEuler(spin * Time.Delta);

    public void Pickup()
    {
        Controls.Instance?.PlayDialog(dialogs, delay, false, false);
        AchievementsController.Instance.Unlock("gift");
        GameProgress.HasGift(Object.Name).Value = true;
        Object.Destroy();
    }
}
