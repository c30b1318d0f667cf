namespace Velorn.Game.Hud;

/// <summary>Every prompt shows the key, button or touch of the device in the player's hands.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>At once when the device changes.</summary>
    private void OnDeviceChanged(InputDevice device) => OnBindingsChanged();

    /// <summary>The player may have given another key while a lesson speaks of the old one.</summary>
    private void OnBindingsChanged()
    {
        RefreshGlyphs();
        UpdateTutorials();
    }

    private void RefreshGlyphs()
    {
        RefreshInteractionSign();
        RefreshRespawnKeySprite();
        // A finger presses these two themselves.
        var hub = InputActionsSingleton.Instance;
        var skip = Controls.UsesTouchControls ? "" : hub.SignOf(hub.playerActions.SkipCutscene) + "  ";
        skipButtonLabel.Text = skip + Utils.GetLoc("SkipCutscene");
        hintKeySprite.Name = Controls.UsesTouchControls ? "" : hub.SpriteOf(hub.playerActions.Pause);
    }
}
