namespace Velorn.Game.Foundation;

/// <summary>What only older versions wrote. A new game clears it away.</summary>
public static partial class GameProgress
{
    public static readonly Saved<bool> OldChapter1 = Saved.Switch("CH1_SFT");
    private static readonly Saved<bool> hadUpgrade = Saved.Switch("Has_HS");

    public static void ForgetOldKeys() => Forget(OldChapter1.Key, "JumpHelpActive", "Recording1PickedUp", "Recording2PickedUp");

    /// <summary>For a new game without the upgrades of the last one.</summary>
    public static void ForgetOldUpgrades()
    {
        Forget("Upgrades_EndGameMode", "AppUnusUpgT", "AppUsUpgT");
        hadUpgrade.Value = false;
    }

    private static void Forget(params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
            VelornSave.DeleteKey(key);
    }
}
