namespace Velorn.Game.Hud;

/// <summary>After a death: how to go on at the last checkpoint. While it shows, the player may ask for it.</summary>
public sealed partial class InGameUIManager
{
    public Panel respawnHintPanel = null!;
    public Sprite respawnKeyIcon = null!;
    public Label respawnHintLabel = null!;

    public bool RespawnHintDisplayed => respawnHintPanel.Object.Active;

    public void ShowRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        respawnHintLabel.Text = Utils.GetLoc("LastCheckpoint");
        RefreshRespawnKeySprite();
        // A death puts everything else away as a pause does.
        respawnHintPanel.Enabled = true;
        respawnHintPanel.Object.Appear();
        Controls.Instance?.canRequestToRespawn = true;
    }

    public void HideRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        respawnHintPanel.Object.Disappear(0);
        Controls.Instance?.canRequestToRespawn = false;
    }

    public void RefreshRespawnKeySprite()
    {
        var hub = InputActionsSingleton.Instance;
        respawnKeyIcon.Name = hub.SpriteOf(hub.playerActions.Respawn);
    }
}
