namespace Velorn.Game.Player;

/// <summary>The hints for the current puzzle, and the help page that can replace the usual one.</summary>
public sealed class PuzzleHints(Controls player)
{
    private const string Prefix = "DynHint_";

    /// <summary>For each hint: how many are left with it, and which follows. If it names itself, it stays.</summary>
    private static readonly Dictionary<string, (int Left, string? Next)> chains = new()
    {
        ["TaserCode1"] = (2, "TaserCode2"),
        ["FirstBox1"] = (2, "FirstBox2"),
        ["Arch1"] = (2, "Arch2"),
        ["BlowtorchHint1"] = (2, "BlowtorchHint2"),
        ["Fair1"] = (2, "Fair2"),
        ["VanesShort"] = (2, "Vanes1"),
        ["LightwaysEnd1"] = (2, "LightwaysEnd2"),
        ["Organ1"] = (3, "Organ2"),
        ["Organ2"] = (2, "Organ3"),
        ["Dynamos3"] = (2, "Dynamos4"),
        ["AviaryLog1"] = (2, "AviaryLog2"),
        ["SoulCode1"] = (3, "SoulCode2"),
        ["SoulCode2"] = (2, "SoulCode3"),
        ["CosmosCode1"] = (4, "CosmosCode2"),
        ["CosmosCode2"] = (3, "CosmosCode3"),
        ["CosmosCode3"] = (2, "CosmosCode4"),
        ["IMG_CH4_Beam_Solution_1"] = (1, "IMG_CH4_Beam_Solution_1"),
        ["MissingMirror"] = (3, "MissingMirror2"),
        ["MissingMirror2"] = (2, "IMG_CH4_Beam_Solution_2"),
        ["MissingMirrorTaken"] = (2, "IMG_CH4_Beam_Solution_2"),
        ["IMG_CH4_Beam_Solution_2"] = (1, "IMG_CH4_Beam_Solution_2"),
    };

    /// <summary>Hints for this puzzle that were already read, to be read again.</summary>
    private readonly List<string> read = [];

    private string next = "";

    /// <summary>The help page shows the solution, so it counts as a hint.</summary>
    private bool isSolution;

    /// <summary>
    /// Whether the hint sign shows. The pause menu always offers a hint. In play the sign only appears when the player is
    /// stuck, until he has read the hint.
    /// </summary>
    public bool IsOffered { get; private set; }

    /// <summary>Kept off the screen, where nothing may cover the view. What is offered meanwhile appears afterwards.</summary>
    public bool IsHeldBack { get; private set; }

    /// <summary>The help page named by the room, or "".</summary>
    public string HelpPage { get; private set; } = "";

    public bool HasNext => next.Length > 0;

    /// <summary>The text of the next hint.</summary>
    public string NextText => Prefix + next;

    /// <summary>The texts already read, followed by the one on offer.</summary>
    public string[] Texts => [.. read.Append(next).Where(hint => hint.Length > 0).Distinct().Select(hint => Prefix + hint)];

    public int Left => !HasNext ? isSolution ? 1 : 0 : chains.TryGetValue(next, out var hint) ? hint.Left : 1;

    /// <summary>Those of the player in the loaded level, or null when there is none.</summary>
    public static PuzzleHints? Instance => Controls.Instance?.hints;

    private static InGameUIManager Hud => Controls.Hud;

    /// <summary>What was offered for the step before is not offered any more.</summary>
    public void Set(string hint)
    {
        IsOffered = false;
        next = hint.Replace(Prefix, "");
        read.Clear();
        while (Profile.Current.Visit.Get<AllRead>().Hints.Contains(next))
            GoOn();
        Show();
        player.lessons.HideHint();
    }

    /// <param name="isTold">In words as well, and not only by the sign.</param>
    public void Offer(bool isTold = true)
    {
        if (Left == 0)
            return;
        IsOffered = true;
        Show();
        if (isTold)
            player.lessons.ShowHint();
    }

    /// <summary>Keeps hints off the screen, or shows them again.</summary>
    public void HoldBack(bool state)
    {
        IsHeldBack = state;
        Show();
        if (state)
            player.lessons.HideHint();
    }

    /// <summary>The puzzle is solved.</summary>
    public void End()
    {
        Clear();
        player.lessons.HideHint();
    }

    public void Clear()
    {
        read.Clear();
        Forget();
    }

    private void Forget()
    {
        IsOffered = isSolution = false;
        next = "";
        Hud.HideHintButton();
        IMenu.Current?.UpdateHintsCounter(0);
    }

    /// <summary>The next hint of the chain takes its place.</summary>
    public void OnRead()
    {
        GoOn();
        IsOffered = false;
        Show();
        StuckWatch.PlayerReadHint();
        player.lessons.HideHint();
    }

    private void GoOn()
    {
        if (!HasNext)
        {
            Forget();
            return;
        }
        if (!read.Contains(next))
            read.Add(next);
        if (chains.TryGetValue(next, out var hint) && hint.Next == next)
            return;
        Profile.Current.Visit.Get<AllRead>().Hints.Add(next);
        if (hint.Next != null)
            next = hint.Next;
        else
            Forget();
    }

    public void SetHelpPage(string page)
    {
        HelpPage = page.Replace("/#", "#");
        isSolution = page.Contains("CH4_Beam_Solution") || page.Contains("image-13.png");
        Show();
    }

    public void RemoveHelpPage()
    {
        HelpPage = "";
        if (!isSolution)
            return;
        isSolution = false;
        Show();
    }

    /// <summary>Shows the sign with the number of hints left.</summary>
    public void Show()
    {
        if (Left > 0 && IsOffered && !IsHeldBack)
            Hud.ShowHintButton();
        else
            Hud.HideHintButton();
        Hud.UpdateHintsCounter(Left);
        IMenu.Current?.UpdateHintsCounter(Left);
    }

    /// <summary>All that were read in this visit, also before a death. None is offered twice.</summary>
    private sealed class AllRead
    {
        public HashSet<string> Hints { get; } = [];
    }
}
