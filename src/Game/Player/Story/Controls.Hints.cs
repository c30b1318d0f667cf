namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="PuzzleHints"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public bool IsHintOffered => hints is { IsOffered: true, IsHeldBack: false };

    /// <summary>What was offered for the step before is not offered any more.</summary>
    public void SetDynamicHint(string _newHintID)
    {
        hints.Set(_newHintID);
        HideHintTutorial();
    }

    public void OfferHint()
    {
        if (hints.Left == 0)
            return;
        hints.Offer();
        ShowHintTutorial();
    }

    /// <summary>Keeps hints off the screen, or shows them again.</summary>
    public void HoldHintsBack(bool state)
    {
        hints.IsHeldBack = state;
        hints.Show();
        if (state)
            HideHintTutorial();
    }

    /// <summary>The front-end has shown the hint.</summary>
    public static void DynamicHintViewed()
    {
        Instance?.hints.OnRead();
        StuckWatch.PlayerReadHint();
        Instance?.HideHintTutorial();
    }

    public static string GetDynamicHintID() => Instance?.hints.NextText ?? "";

    public static bool HasDynamicHint() => Instance is { hints.HasNext: true };

    public static string[] GetHintsToRead() => Instance?.hints.Texts ?? [];

    public static int GetCurrentHintsCounterVal() => Instance?.hints.Left ?? 0;

    public static string GetHelpLinkOverride() => Instance?.hints.HelpPage ?? "";
}
