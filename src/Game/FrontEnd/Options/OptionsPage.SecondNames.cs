namespace Velorn.Game.FrontEnd;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class OptionsPage
{
    public Tabs GetCurrentTab() => Object.ActiveInHierarchy ? tabs[ShownList] : Tabs.NONE;
}
