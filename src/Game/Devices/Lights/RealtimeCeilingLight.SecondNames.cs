namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class RealtimeCeilingLight
{
    public Colour GetCurrentLightColor() => m_light.Exists() ? m_light.Colour : m_defaultColor;
}
