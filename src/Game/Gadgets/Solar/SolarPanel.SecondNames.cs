namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class SolarPanel
{
    /// <summary>Without telling the group.</summary>
    public void SetOffMaterialsVisuallyOnly() => Dress(offMaterials, isLit: false);

    public void SetUnusableMaterials() => hasUnusableMaterials = Dress(unusableMaterials, hasOnMaterials);
    public bool HasUnusableMats() => hasUnusableMaterials;
}
