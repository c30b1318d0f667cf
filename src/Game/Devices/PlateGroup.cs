namespace Velorn.Game.Devices;

/// <summary>Helper for devices that wait for several pressure plates.</summary>
internal static class PlateGroup
{
    /// <summary>Returns true when all plates are down now, or no longer.</summary>
    /// <param name="allDown">The previous result, which is updated.</param>
    public static bool HasChanged(SceneObject[] plates, ref bool allDown)
    {
        if (plates.Length == 0)
            return false;
        var known = allDown;
        allDown = true;
        foreach (var plate in plates)
            allDown &= !plate.Exists() || plate.Get<BlocSwitchScript>() is not { activated: false };
        return allDown != known;
    }
}
