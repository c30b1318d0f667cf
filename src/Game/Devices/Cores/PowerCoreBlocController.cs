namespace Velorn.Game.Devices;

/// <summary>A power core's or tablet's look, inside and outside of a slot.</summary>
public sealed class PowerCoreBlocController : Component
{
    public bool isTablet;
    public BlocScript? blocScript;
    public MeshRenderer? m_mesh1;
    public Material[] m_defaultMats = [];
    public Material[] m_activatedMats = [];

    /// <summary>For good, once its slot does not give it back. Empty: it looks on as before.</summary>
    public Material[] usedUpMaterials = [];

    /// <summary>Off while it is in a slot.</summary>
    public Light? m_light1;

    public void IsInserted() => Show(m_activatedMats, hasLight: false);

    public void IsRemoved() => Show(m_defaultMats, hasLight: true);

    public void IsUsedUp()
    {
        if (usedUpMaterials.Length > 0)
            Show(usedUpMaterials, hasLight: false);
    }

    private void Show(Material[] materials, bool hasLight)
    {
        if (!isTablet && m_mesh1 != null)
            m_mesh1.Materials = materials;
        if (m_light1 != null)
            m_light1.Enabled = hasLight;
        blocScript?.ChangeIconString();
    }
}
