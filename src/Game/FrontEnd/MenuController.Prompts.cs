namespace Velorn.Game.FrontEnd;

/// <summary>How texts and signs name the keys for using something and for going back.</summary>
public sealed partial class MenuController
{
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>A sign for a text, or on a touch screen the word for a tap.</summary>
    public static string GetInteractionKey() => controllerConnected ? InputActionsSingleton.Instance.SignOf(Actions.Interact) : TapText;

    public static string GetCancelKey() => controllerConnected ? InputActionsSingleton.Instance.SignOf(Actions.Pause) : TapText;

    public static string GetSpriteNameForInteraction() => InputActionsSingleton.Instance.SpriteOf(Actions.Interact);

    private static string TapText => Utils.GetLoc("Interaction" + m_platformSuffixString);
}
