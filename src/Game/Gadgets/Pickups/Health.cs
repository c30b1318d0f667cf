namespace Velorn.Game.Gadgets;

/// <summary>A health pack in the level. It grows when it appears, and heals a hurt player.</summary>
public sealed partial class Health() : Supply(respawnTime: 60)
{
    public MeshRenderer? mesh;

    private Vector3 m_desiredScale = Vector3.One;

    /// <summary>The component is disabled once grown, so the object's own state tells whether the pack appears anew.</summary>
    private bool hasAppeared;

    protected override void OnCreate() => m_desiredScale = Object.LocalScale;

    protected override void OnEnable()
    {
        if (!hasAppeared)
            StartAnimation();
    }

    protected override void OnDestroy() => Impact.RemoveFrom(Object);

    public void StartAnimation()
    {
        hasAppeared = true;
        Object.LocalScale = new Vector3(0, 0.02f, 0.02f);
        Enabled = false;
        CallLater(nameof(PlayAnimation), 0.5f);
        SetEnabled(m_animComp, true);
    }

    public void PlayAnimation() => Enabled = true;

    protected override void OnFrame()
    {
        Object.LocalScale = Growth.Towards(Object.LocalScale, m_desiredScale, Time.Delta);
        if (Object.LocalScale == m_desiredScale)
            Enabled = false;
    }

    public void CollidedWithPlayer()
    {
        if (Controls.Instance is not { } player)
            return;
        if (Controls.HealthBackPackUnlocked() && !player.HealthBackpackIsFull() && !Utils.isMobilePlatform)
        {
            player.AddHealthPackToInventory();
            Notify(InGameUIManager.NotificationType.HealthAddedToInventory, InGameUIManager.NotificationColor.Blue, 0, 2);
            Object.Destroy();
        }
        else if (player.health.Whole < player.health.Full)
        {
            HealFully(player);
        }
        else if (!IsOnlyPassed(player))
        {
            Controls.Hud.notices.Refuse(InGameUIManager.NotificationType.HealthFull);
            player.health.ShowBar(true);
            player.health.KeepBar();
        }
    }

    private void HealFully(Controls player)
    {
        var delay = 0f;
        if (!Utils.isMobilePlatform && !player.belongings.HoldsCube && !(Controls.HasScopeUnlocked() && player.IsUsingScope()))
        {
            player.forceInstantHeal = false;
            delay = 0.5f;
        }
        player.HealCharacter((int)player.health.Full);
        Notify(InGameUIManager.NotificationType.HealthCollected, InGameUIManager.NotificationColor.Green, delay, 1.3f);
        Object.Destroy();
    }

    private static void Notify(InGameUIManager.NotificationType type, InGameUIManager.NotificationColor colour,
        float delay, float duration) => Controls.Hud.ShowNotification(type, colour, delay, duration);

    protected override void ShowMesh(bool state) => SetEnabled(mesh, state);
}
