namespace Velorn.Game.Gadgets;

/// <summary>Marks a surface that kills.</summary>
public sealed class KillPlaneController : Component
{
    /// <summary>Cubes do not get through either.</summary>
    public bool destroyCubes = true;

    /// <summary>Where cubes come back from then on.</summary>
    public SceneObject? overrideCubeRespawnT;
}
