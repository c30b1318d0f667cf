namespace Velorn.Game.Foundation;

/// <summary>What holds for the whole program, whichever level or menu is open.</summary>
public static class Session
{
    /// <summary>The main menu was open. A level that is started without it needs a moment longer.</summary>
    public static bool HadMenu;

    /// <summary>True in a new game until its first checkpoint.</summary>
    public static bool IsNewGame
    {
        get => Start.Current.IsNewGame;
        set => Start.Current.IsNewGame = value;
    }

    /// <summary>A single chapter is being replayed.</summary>
    public static bool IsSingleChapter
    {
        get => GameProgress.IsSingleChapter.Value;
        set => GameProgress.IsSingleChapter.Value = value;
    }

    /// <summary>The requested new game keeps the upgrades of the last round.</summary>
    public static bool KeepsUpgrades
    {
        get => Start.Current.KeepsUpgrades;
        set => Start.Current.KeepsUpgrades = value;
    }

    public static bool IsInEditor;

    /// <summary>On the way back to the menu or title.</summary>
    public static bool IsLeaving;

    /// <summary>A level was finished, and the next one is about to load.</summary>
    public static bool IsChangingLevel;

    /// <summary>Developer mode.</summary>
    public static bool IsDeveloping;

    /// <summary>Hides the interface, for screenshots.</summary>
    public static bool HidesInterface;

    /// <summary>How the player began his game.</summary>
    private sealed class Start
    {
        public static Start Current => Profile.Current.Get<Start>();

        public bool IsNewGame { get; set; }

        public bool KeepsUpgrades { get; set; }
    }
}
