namespace Velorn.Game.FrontEnd;

/// <summary>Names of the keys for "use" and "back", for prompts.</summary>
public sealed partial class MenuController
{
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    /// <summary>Markup for a label, or the word for a tap on a touch screen.</summary>
    public static string GetInteractionKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Interact);

    public static string GetCancelKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Pause);

    public static string GetSpriteNameForInteraction() => InputActionsSingleton.Instance.SpriteOf(Actions.Interact);
}
