namespace Velorn.Game.Gadgets;

/// <summary>How a power core, or a tablet, looks in its slot and out of it.</summary>
public sealed class PowerCoreBlocController : Component
{
    public bool isTablet;
    public BlocScript? blocScript;
    public MeshRenderer? m_mesh1;
    public Material[] m_defaultMats = [];
    public Material[] m_activatedMats = [];

    /// <summary>Its own light rests while it feeds a slot.</summary>
    public Light? m_light1;

    public void IsInserted() => Show(m_activatedMats, hasLight: false);

    public void IsRemoved() => Show(m_defaultMats, hasLight: true);

    private void Show(Material[] materials, bool hasLight)
    {
        if (!isTablet && m_mesh1 != null)
            m_mesh1.Materials = materials;
        if (m_light1 != null)
            m_light1.Enabled = hasLight;
        blocScript?.ChangeIconString();
    }
}
