namespace Velorn.Game.Gadgets;

/// <summary>A solar panel that is lit or dark. Other devices set its state.</summary>
public sealed partial class SolarPanel : Component
{
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];
    public Material[] unusableMaterials = [];
    public MeshRenderer? m_meshRenderer;

    /// <summary>It is lit.</summary>
    public bool hasOnMaterials;
    public bool hasUnusableMaterials;

    /// <summary>Called with every change, for the panel's group.</summary>
    public Action? onHitByLight;
    public Action? onInDarkness;

    public EventList onInLight = new();
    public EventList onDark = new();

    public void OnHitByLight()
    {
        if (hasOnMaterials)
            return;
        SetOnMaterials();
        onInLight.Fire();
    }

    public void OnInDarkness()
    {
        if (!hasOnMaterials)
            return;
        SetOffMaterials();
        onDark.Fire();
    }

    public void SetOnMaterials()
    {
        if (Dress(onMaterials, isLit: true))
            onHitByLight?.Invoke();
    }

    public void SetOffMaterials()
    {
        if (Dress(offMaterials, isLit: false))
            onInDarkness?.Invoke();
    }

    public bool IsOn() => hasOnMaterials;

    /// <summary>Without a mesh, the state does not change.</summary>
    private bool Dress(Material[] materials, bool isLit)
    {
        if (m_meshRenderer == null)
            return false;
        m_meshRenderer.Materials = materials;
        (hasOnMaterials, hasUnusableMaterials) = (isLit, false);
        return true;
    }
}
