namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class SolarPanelGroupController
{
    public void SetAllPanelsVisuallyRed()
    {
        foreach (var panel in Panels)
            panel.SetOffMaterials();
    }
}
