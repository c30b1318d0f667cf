namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class HalloweenManager
{
    public void IncreaseMaxPks(int _by) => maxPks += _by;
    public static void SpawnPumpkin(Vector3 _forcedSpawnPos) => Instance?.SpawnPumpkinNow(_forcedSpawnPos);
    public static void SpawnPumpkin() => SpawnPumpkin(default);
}
