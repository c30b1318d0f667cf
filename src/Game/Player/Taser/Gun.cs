namespace Velorn.Game.Player;

/// <summary>The taser as a pickup, rotating on its stand.</summary>
public sealed class Gun : Component
{
    private const float DegreesASecond = 70;

    public EventList onPickup = new();

    protected override void OnFrame() => Object.Rotate(new Vector3(0, DegreesASecond * Time.Delta, 0));

    /// <summary>Called when the player touches it.</summary>
    public void Pickup()
    {
        Enabled = false;
        if (Controls.Instance is { } player)
        {
            player.gunController?.TakeOut();
            player.m_audioSource?.Play(player.clips.TaserPickup);
        }
        AchievementsController.Instance.Unlock("taser");
        onPickup.Fire();
        Object.Destroy();
    }
}
