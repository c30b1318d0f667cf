namespace Velorn.Game.Foundation;

/// <summary>What can be upgraded.</summary>
internal enum Upgrade
{
    Health, Speed, TaserClip, TaserPower, JetPack, HealthBackpack, TaserBackpack, Stealth, AimStabilizer, Hover, Scope, SafeLanding,
    Scanner, Flashlight,
}

/// <summary>The level of each upgrade, kept for the whole run. 0: not owned.</summary>
internal static class Upgrades
{
    private static readonly (Upgrade Which, Saved<int> Saved)[] saved =
    [
        (Upgrade.Health, Saved.Count("Health_Upgrade_Level", 1)),
        (Upgrade.Speed, Saved.Count("Speed_Upgrade_Level", 1)),
        (Upgrade.TaserClip, Saved.Count("Taser_Upgrade_Level", 1)),
        (Upgrade.TaserPower, Saved.Count("Taser_Power_Upgrade_Level", 1)),
        (Upgrade.JetPack, Saved.Count("Jetpack_Upgrade_Level", 1)),
        (Upgrade.HealthBackpack, Saved.Count("Health_Backpack_Upgrade_Level", 0)),
        (Upgrade.TaserBackpack, Saved.Count("Taser_Backpack_Upgrade_Level", 0)),
        (Upgrade.Stealth, Saved.Count("Stealth_Upgrade_Level", 1)),
        (Upgrade.AimStabilizer, Saved.Count("AimStabilizer_Upgrade_Level", 0)),
        (Upgrade.Hover, Saved.Count("Hover_Upgrade_Level", 0)),
        (Upgrade.Scope, Saved.Count("Scope_Upgrade_Level", 0)),
        (Upgrade.SafeLanding, Saved.Count("SafeLanding_Upgrade_Level", 0)),
        (Upgrade.Scanner, Saved.Count("Scanner_Upgrade_Level", 0)),
    ];

    private static Dictionary<Upgrade, int> Present => Profile.Current.Get<Levels>().All;

    public static int LevelOf(Upgrade which) => Present.GetValueOrDefault(which);

    public static void Set(Upgrade which, int level) => Present[which] = level;

    /// <summary>The value of an upgrade at its level.</summary>
    public static float Choose(Upgrade which, float first, float second, float third) => LevelOf(which) switch
    {
        2 => second,
        3 => third,
        _ => first,
    };

    /// <summary>How many spare packs or clips a backpack holds.</summary>
    public static int RoomIn(Upgrade backpack) => LevelOf(backpack) is >= 1 and <= 3 and var level ? level : 0;

    public static void Load()
    {
        foreach (var (which, kept) in saved)
        {
            kept.SaveDefault();
            Set(which, kept.Value);
        }
        Set(Upgrade.Flashlight, GameProgress.HasInfrared.Value ? Math.Max(1, GameProgress.FlashlightLevel.Value) : 0);
        GameProgress.FlashlightLevel.Value = LevelOf(Upgrade.Flashlight);
    }

    public static void Save()
    {
        foreach (var (which, kept) in saved)
            kept.Value = LevelOf(which);
        GameProgress.HasInfrared.Value = LevelOf(Upgrade.Flashlight) > 0;
        GameProgress.FlashlightLevel.Value = LevelOf(Upgrade.Flashlight);
        VelornSave.RequestToSave(true, false);
    }

    private sealed class Levels
    {
        public Dictionary<Upgrade, int> All { get; } = saved.ToDictionary(one => one.Which, one => one.Saved.Default);
    }
}
