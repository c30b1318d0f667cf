namespace Velorn.Game.Devices;

/// <summary>
/// Volumes that kill are known by their names, wherever they hang: "KillZone" and what begins with it. With "Cube" in it such a
/// volume takes cubes only.
/// </summary>
public static class KillZones
{
    public const string Name = "KillZone";

    public static bool KillsPlayer(SceneObject zone) => zone.Name.Contains(Name) && !zone.Name.Contains("Cube");

    /// <summary>It kills as soon as he enters; the others when he stays.</summary>
    public static bool KillsAtOnce(SceneObject zone) => zone.Name is Name or "KillZone2" or "KillZone_Side";

    public static bool TakesCubes(SceneObject zone) => zone.Name == Name || zone.Name.Contains("KillZoneCube");

    /// <summary>Cubes are safe in it as long as they are carried.</summary>
    public static bool SparesCarried(SceneObject zone) => zone.Name.Contains("OnlyIfNotInHands");

    /// <summary>What the zone belongs to crushes instead of burning or swallowing.</summary>
    public static bool IsSmasher(SceneObject? owner) => owner?.Name.Contains("Smasher") == true;

    /// <summary>It surrounds the level: who is in it has fallen out of the world.</summary>
    public static bool IsOuterSpace(SceneObject? owner) => owner?.Name.Contains("KillZones") == true;
}
