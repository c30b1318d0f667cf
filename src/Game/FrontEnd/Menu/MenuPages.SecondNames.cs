namespace Velorn.Game.FrontEnd;

/// <summary>What no level asks for yet: nothing in the program calls it.</summary>
public sealed partial class MenuPages
{
    /// <summary>The page before counts as open.</summary>
    public void Revert() => (Current, Before) = (Before, Current);
}
