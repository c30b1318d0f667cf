namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ReactToAdditionalForces
{
    internal IReadOnlyList<Vector3> Points => voxels;
}
