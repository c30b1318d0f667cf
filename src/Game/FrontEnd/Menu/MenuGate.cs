namespace Velorn.Game.FrontEnd;

/// <summary>
/// Whether the menus take input. Each cause closes the gate under its own name and opens only what it closed itself: when a question has
/// come up, the switch of pages below it still goes on undisturbed.
/// </summary>
public static class MenuGate
{
    private static ClosedBy closedBy;

    public static bool IsOpen => closedBy == 0;

    public static void Close(ClosedBy by) => closedBy |= by;

    public static void Open(ClosedBy by) => closedBy &= ~by;
}

/// <summary>What can keep the menus from taking input.</summary>
[Flags]
public enum ClosedBy
{
    /// <summary>One page follows another.</summary>
    Switch = 1,

    /// <summary>The pop-up has just opened or closed.</summary>
    Popup = 2,

    /// <summary>The next key will be bound to an action.</summary>
    Remapping = 4,

    /// <summary>The results of a round have just come, and are to be seen.</summary>
    Results = 8,

    /// <summary>On the way back to the menu or title.</summary>
    Leaving = 16,

    /// <summary>An event of the scene.</summary>
    Scene = 32,
}
