namespace Velorn.Game.Foundation;

/// <summary>
/// Deadly volumes are recognised by their names: all that contain "KillZone". With "Cube" in the name they only concern cubes.
/// </summary>
public static class KillZones
{
    public const string Name = "KillZone", VeilName = "KillZoneCube_Veil";

    public static bool KillsPlayer(SceneObject zone) => zone.Name.Contains(Name) && !zone.Name.Contains("Cube");

    /// <summary>Kills on entering. The others kill at the next physics step.</summary>
    public static bool KillsAtOnce(SceneObject zone) => zone.Name is Name or "KillZone2" or "KillZone_Side";

    public static bool TakesCubes(SceneObject zone) => zone.Name == Name || zone.Name.Contains("KillZoneCube");

    /// <summary>A field across a doorway. It takes a carried cube only from a player who goes through.</summary>
    public static bool IsVeil(SceneObject zone) => zone.Name == VeilName;

    /// <summary>Carried cubes are safe in it.</summary>
    public static bool SparesCarried(SceneObject zone) => zone.Name.Contains("OnlyIfNotInHands");

    /// <summary>The zone belongs to a press, so the player is crushed.</summary>
    public static bool IsSmasher(SceneObject? owner) => owner?.Name.Contains("Smasher") == true;

    /// <summary>The zone is the bottom of an abyss.</summary>
    public static bool IsOuterSpace(SceneObject? owner) => owner?.Name.Contains("KillZones") == true;
}
