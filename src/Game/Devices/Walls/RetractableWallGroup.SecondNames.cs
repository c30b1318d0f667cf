namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class RetractableWallGroup
{
    public bool IsGroupDeployed() => m_isGroupDeployed;
    public void AllowDeploy() => allowedToDeploy = true;
    public void DisallowDeploy() => allowedToDeploy = false;
}
