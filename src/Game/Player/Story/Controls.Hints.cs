namespace Velorn.Game.Player;

/// <summary>The hint for the puzzle at hand, and the help page that replaces the usual one.</summary>
public sealed partial class Controls
{
    private const string HintPrefix = "DynHint_";

    /// <summary>For a hint: how many are left with it, and which follows once it was seen (itself: it stays).</summary>
    private static readonly Dictionary<string, (int Left, string? Next)> hintChains = new()
    {
        ["TaserCode1"] = (2, "TaserCode2"),
        ["FirstBox1"] = (2, "FirstBox2"),
        ["BlowtorchHint1"] = (2, "BlowtorchHint2"),
        ["Fair1"] = (2, "Fair2"),
        ["SoulCode1"] = (3, "SoulCode2"),
        ["SoulCode2"] = (2, "SoulCode3"),
        ["CosmosCode1"] = (4, "CosmosCode2"),
        ["CosmosCode2"] = (3, "CosmosCode3"),
        ["CosmosCode3"] = (2, "CosmosCode4"),
        ["IMG_CH4_Beam_Solution_1"] = (1, "IMG_CH4_Beam_Solution_1"),
        ["IMG_CH4_Beam_Solution_2"] = (1, "IMG_CH4_Beam_Solution_2"),
    };

    internal string currentDynamicHintID = "";
    internal string helpLinkOverride = "";

    /// <summary>What he has read about the puzzle at hand, to be read again.</summary>
    private readonly List<string> readHints = [];

    /// <summary>The help page shows the solution, so it counts as a hint.</summary>
    internal bool considerLinkAsHint;

    /// <summary>
    /// Whether the sign for the hint shows. The pause menu has the hint at once; in play nobody is told of it before he is
    /// stuck, nor again once he has read it.
    /// </summary>
    public bool IsHintOffered { get; private set; }

    public void SetDynamicHint(string _newHintID)
    {
        IsHintOffered = false;
        currentDynamicHintID = _newHintID.Replace(HintPrefix, "");
        readHints.Clear();
        RefreshHintsCounter();
    }

    /// <summary>He has stood about for long.</summary>
    public void OfferHint()
    {
        IsHintOffered = true;
        RefreshHintsCounter();
        ShowHintTutorial();
    }

    public void RemoveDynamicHints()
    {
        readHints.Clear();
        ForgetHint();
    }

    private void ForgetHint()
    {
        IsHintOffered = false;
        currentDynamicHintID = "";
        considerLinkAsHint = false;
        Hud.HideHintButton();
        FrontEnd?.UpdateHintsCounter(0);
    }

    /// <summary>The front-end has shown the hint: the next one of its chain takes its place.</summary>
    public static void DynamicHintViewed()
    {
        if (Instance is not { } player)
            return;
        if (player.currentDynamicHintID.Length > 0 && !player.readHints.Contains(player.currentDynamicHintID))
            player.readHints.Add(player.currentDynamicHintID);
        if (hintChains.TryGetValue(player.currentDynamicHintID, out var hint) && hint.Next != null)
            player.currentDynamicHintID = hint.Next;
        else
            player.ForgetHint();
        player.IsHintOffered = false;
        StuckWatch.SeeHimLearn();
        player.HideHintTutorial();
        RefreshHintsCounter();
    }

    public static string GetDynamicHintID() => Instance is { } player ? HintPrefix + player.currentDynamicHintID : "";

    public static bool HasDynamicHint() => Instance is { currentDynamicHintID.Length: > 0 };

    /// <summary>The texts of those that were read, and then of the one on offer.</summary>
    public static string[] GetHintsToRead() => Instance is not { } player ? [] :
        [.. player.readHints.Append(player.currentDynamicHintID).Where(hint => hint.Length > 0).Distinct().Select(hint => HintPrefix + hint)];

    public static int GetCurrentHintsCounterVal()
    {
        if (Instance is not { } player)
            return 0;
        if (player.currentDynamicHintID.Length == 0)
            return player.considerLinkAsHint ? 1 : 0;
        return hintChains.TryGetValue(player.currentDynamicHintID, out var hint) ? hint.Left : 1;
    }

    public static void RefreshHintsCounter()
    {
        if (GetCurrentHintsCounterVal() > 0 && Instance is { IsHintOffered: true })
            Hud.ShowHintButton();
        else
            Hud.HideHintButton();
        ShowHintsCounter();
    }

    private static void ShowHintsCounter()
    {
        Hud.UpdateHintsCounter(GetCurrentHintsCounterVal());
        FrontEnd?.UpdateHintsCounter(GetCurrentHintsCounterVal());
    }

    public void SetHelpOverrde(string url)
    {
        helpLinkOverride = url.Replace("/#", "#");
        considerLinkAsHint = url.Contains("CH4_Beam_Solution") || url.Contains("image-13.png");
        RefreshHintsCounter();
    }

    public void RemoveHelpOverride()
    {
        helpLinkOverride = "";
        if (!considerLinkAsHint)
            return;
        considerLinkAsHint = false;
        RefreshHintsCounter();
    }

    public static string GetHelpLinkOverride() => Instance?.helpLinkOverride ?? "";

    public static bool HasHelpOverride() => GetHelpLinkOverride().Length > 0;
}
