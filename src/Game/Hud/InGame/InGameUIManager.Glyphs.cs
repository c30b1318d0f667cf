namespace Velorn.Game.Hud;

/// <summary>Keeps all prompts up to date with the input device and its bindings.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>Updates at once when the device changes.</summary>
    private void OnDeviceChanged(InputDevice device) => OnBindingsChanged();

    /// <summary>Bindings can change while a tutorial is shown.</summary>
    private void OnBindingsChanged()
    {
        RefreshGlyphs();
        UpdateTutorials();
    }

    private void RefreshGlyphs()
    {
        prompt.RefreshKey();
        RefreshRespawnKeySprite();
        // Touch players press these two directly.
        var hub = InputActionsSingleton.Instance;
        skipButtonLabel.Text = DeviceInUse.IsTouch ? Utils.GetLoc("SkipCutscene")
            : Utils.GetLoc("SkipCutscene_Hold", hub.SignOf(hub.playerActions.SkipCutscene));
        hintKeySprite.Name = DeviceInUse.IsTouch ? "" : hub.SpriteOf(hub.playerActions.Pause);
    }
}
