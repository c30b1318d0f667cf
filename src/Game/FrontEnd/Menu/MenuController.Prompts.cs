namespace Velorn.Game.FrontEnd;

/// <summary>Names of the keys for "use" and "back", for prompts.</summary>
public sealed partial class MenuController
{
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>Markup for a label, or the word for a tap on a touch screen.</summary>
    public static string GetInteractionKey() => controllerConnected ? InputActionsSingleton.Instance.SignOf(Actions.Interact) : TapText;

    public static string GetCancelKey() => controllerConnected ? InputActionsSingleton.Instance.SignOf(Actions.Pause) : TapText;

    public static string GetSpriteNameForInteraction() => InputActionsSingleton.Instance.SpriteOf(Actions.Interact);

    private static string TapText => Utils.GetLoc("Interaction" + m_platformSuffixString);
}
