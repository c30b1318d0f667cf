namespace Velorn.Game.Devices;

/// <summary>Pressure plates that something waits for together.</summary>
internal static class PlateGroup
{
    /// <summary>Whether all plates went down since the last look, or the first of them came up again.</summary>
    /// <param name="allDown">What the owner knows of them; brought up to date.</param>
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
