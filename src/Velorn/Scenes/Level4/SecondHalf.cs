namespace Velorn.Scenes.Level4;

/// <summary>From the aviary into the white: here everything is given away, one thing after the other.</summary>
internal static class SecondHalf
{
    /// <returns>The shot in which the player wakes after his fall.</returns>
    public static KineScript Build(SceneObject level, Exit way)
    {
        var shots = new SceneObject(level.World, "CameraAnimations");
        way = Aviary.Build(level, way, shots);
        way = Planetarium.Build(level, way);
        way = PowerHouse.Build(level, way);
        Ward.Build(level, GreatStair.Build(level, way, shots), shots);
        return White.Build(level, shots);
    }
}
