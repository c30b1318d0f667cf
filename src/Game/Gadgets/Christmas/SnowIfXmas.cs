namespace Velorn.Game.Gadgets;

/// <summary>Covers an object with snow during Christmas.</summary>
public sealed class SnowIfXmas : Component
{
    public Material? snowMat;
    public Material? originalMaterial;
    public List<MeshRenderer> renderers = [];

    protected override void OnEnable()
    {
        GetRenderers();
        if (renderers.Count > 0 && renderers[0].Material != snowMat)
            originalMaterial = renderers[0].Material;
        RefreshState();
    }

    public void RefreshState()
    {
        GetRenderers();
        if ((Seasons.IsChristmas ? snowMat : originalMaterial) is not { } material)
            return;
        foreach (var renderer in renderers)
            renderer.Material = material;
    }

    public void GetRenderers()
    {
        if (renderers.Count == 0)
            renderers.AddRange(Object.GetAll<MeshRenderer>());
    }
}
