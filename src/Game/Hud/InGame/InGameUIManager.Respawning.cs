namespace Velorn.Game.Hud;

/// <summary>The prompt for restarting at the last checkpoint after a death. The key only works while it is visible.</summary>
public sealed partial class InGameUIManager
{
    public Panel respawnHintPanel = null!;
    public Sprite respawnKeyIcon = null!;
    public Label respawnHintLabel = null!;

    /// <summary>What an event's round brought.</summary>
    public Label roundLabel = null!;

    public void ShowRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        if (!World.Scenes.Active().IsEvent)
            roundLabel.Text = "";
        respawnHintLabel.Text = Utils.GetLoc(World.Scenes.Active().IsEvent ? "RestartRound_Title" : "LastCheckpoint");
        RefreshRespawnKeySprite();
        // The other panels are hidden after a death, as in a pause.
        respawnHintPanel.Enabled = true;
        respawnHintPanel.Object.Appear();
        Respawn.Instance?.IsOffered = true;
    }

    public void HideRespawnHint()
    {
        CancelCalls(nameof(ShowRespawnHint));
        respawnHintPanel.Object.Disappear(0);
        // A pause hides it only for a while.
        if (PlayerControl.Instance is not { IsPaused: true })
            roundLabel.Text = "";
        Respawn.Instance?.IsOffered = false;
    }

    public void RefreshRespawnKeySprite()
    {
        var hub = InputActionsSingleton.Instance;
        respawnKeyIcon.Name = hub.SpriteOf(hub.playerActions.Respawn);
    }
}
