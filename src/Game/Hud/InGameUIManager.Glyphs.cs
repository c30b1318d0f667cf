namespace Velorn.Game.Hud;

/// <summary>Every prompt shows the key, button or touch of the device in the player's hands.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>At once when the device changes.</summary>
    private void OnDeviceChanged(InputDevice device) => RefreshGlyphs();

    private void RefreshGlyphs()
    {
        RefreshInteractionSign();
        RefreshRespawnKeySprite();
        var actions = InputActionsSingleton.Instance.playerActions;
        skipButtonLabel.Text = $"{SignOf(actions.SkipCutscene)}  {Utils.GetLoc("SkipCutscene")}";
        // A finger presses the button itself.
        hintKeySprite.Name = Controls.UsesTouchControls ? "" : GlyphOf(actions.Pause);
    }

    /// <summary>The name of the drawing of what works an action.</summary>
    internal static string GlyphOf(InputAction action)
    {
        var name = InputActionsSingleton.GetSpriteNameForHandle(
            InputActionsSingleton.Instance.GetHandleForAction(action, true, forSprite: true, false, useSquareVersion: true, false));
        return name.Contains("Tap") ? "Tap" : name;
    }

    /// <summary>The same within a text.</summary>
    private static string SignOf(InputAction action)
    {
        var sign = InputActionsSingleton.Instance.GetHandleForAction(action, true, forSprite: false, false, useSquareVersion: true, false);
        return sign == "Tap" ? @"/Tap\" : sign;
    }
}
