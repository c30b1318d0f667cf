namespace Velorn.Game.FrontEnd;

/// <summary>Names of the keys for "use" and "back", for prompts.</summary>
public sealed partial class MenuController
{
    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    public static string GetCancelKey() => InputActionsSingleton.Instance.SignOrTap(Actions.Pause);
}
