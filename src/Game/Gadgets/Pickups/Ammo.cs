namespace Velorn.Game.Gadgets;

using Notice = InGameUIManager.NotificationType;

/// <summary>A taser clip to pick up. It refills the taser and respawns after a while.</summary>
public sealed class Ammo() : Supply(respawnTime: 20)
{
    /// <summary>The model. Light and flare are separate.</summary>
    public SceneObject? mesh;

    /// <summary>Says so when the taser is full already.</summary>
    public bool saysFull = true;

    /// <summary>Taken even then, where it lies in the middle of the only way.</summary>
    public bool isAlwaysTaken;

    private Vector3 m_desiredScale = Vector3.One;

    protected override void OnCreate()
    {
        mesh ??= Object.FindChild("Mesh");
        m_desiredScale = mesh?.LocalScale ?? Vector3.One;
    }

    protected override void OnEnable()
    {
        if (currentState)
        {
            StartAnimation();
            return;
        }
        // If it was disabled while taken, restart its timer: otherwise it would never respawn.
        timerBeforeRespawn = respawnTime;
    }

    protected override void OnDisable()
    {
        Impact.RemoveFrom(Object);
        timerBeforeRespawn = NotCounting;
    }

    protected override void OnFrame()
    {
        if (timerBeforeRespawn > 0)
        {
            timerBeforeRespawn -= Time.Delta;
            if (timerBeforeRespawn <= 0)
                Activate();
        }
        if (mesh != null && mesh.LocalScale != m_desiredScale)
            mesh.LocalScale = Growth.Towards(mesh.LocalScale, m_desiredScale, Time.Delta);
    }

    public void CollidedWithPlayer()
    {
        if (Controls.Instance is not { gunController: { } taser } player)
            return;
        var canStore = !Utils.isMobilePlatform && Controls.TaserBackPackUnlocked() && !player.TaserClipsBackpackIsFull();
        if (canStore && !taser.CurrentClipIsEmpty())
        {
            player.AddTaserClipToInventory();
            Controls.Hud.ShowNotification(Notice.TaserClipAddedToInventory, InGameUIManager.NotificationColor.Blue, 0, 1.5f);
        }
        else if (taser.CurrentClipIsFull() && !isAlwaysTaken)
        {
            if (saysFull && !IsOnlyPassed(player))
                Controls.Hud.notices.Refuse(Notice.AmmoFull);
            return;
        }
        else
        {
            Controls.Hud.notices.TellOnce(Notice.AmmoCollected, InGameUIManager.NotificationColor.Blue);
            player.ReloadTaserClip();
        }
        Deactivate();
    }

    public void StartAnimation()
    {
        if (mesh != null)
            mesh.LocalScale = new Vector3(0, 0.02f, 0.02f);
        SetPresent(true);
    }

    protected override void ShowMesh(bool state) => mesh?.SetActive(state);
}
