namespace Velorn.Game.FrontEnd;

/// <summary>How texts and signs name the keys for using something and for going back.</summary>
public sealed partial class MenuController
{
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>A sign for a text, or on a touch screen the word for a tap.</summary>
    public static string GetInteractionKey() => controllerConnected ? SymbolOf(Actions.Interact) : TapText;

    public static string GetCancelKey() => controllerConnected ? SymbolOf(Actions.Pause) : TapText;

    /// <summary>The name of a sprite.</summary>
    public static string GetSpriteNameForInteraction()
    {
        var hub = InputActionsSingleton.Instance;
        var name = InputActionsSingleton.GetSpriteNameForHandle(
            hub.GetHandleForAction(Actions.Interact, true, forSprite: true, false, useSquareVersion: true, false));
        return name.Contains("Tap") ? "Tap" : name;
    }

    private static string TapText => Utils.GetLoc("Interaction" + m_platformSuffixString);

    private static string SymbolOf(InputAction action) => InputActionsSingleton.Instance.GetHandleForAction(
        action, true, forSprite: false, false, useSquareVersion: true, false);
}
