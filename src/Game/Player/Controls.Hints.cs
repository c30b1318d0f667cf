namespace Velorn.Game.Player;

/// <summary>The hint for the puzzle at hand, and the help page that replaces the usual one.</summary>
public sealed partial class Controls
{
    internal string currentDynamicHintID = "";
    internal string helpLinkOverride = "";
    internal bool considerLinkAsHint;

    public void SetDynamicHint(string _newHintID) { }

    public void RemoveDynamicHints() { }

    public static void DynamicHintViewed() { }

    public static string GetDynamicHintID() => "";

    public static bool HasDynamicHint() => false;

    public static int GetCurrentHintsCounterVal() => 0;

    public static void RefreshHintsCounter() { }

    public void SetHelpOverrde(string url) { }

    public void RemoveHelpOverride() { }

    public static string GetHelpLinkOverride() => "";

    public static bool HasHelpOverride() => false;
}
