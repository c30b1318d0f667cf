/*
 * Resets progress by removing the entries whose key contains a certain piece of text. Forget does
 * the matching and removal in memory for all groups and requests no write itself. A new key that
 * happens to contain one of these texts is deleted along with its group.
 */
namespace Velorn.Game.Foundation;

/// <summary>Deletes groups of keys. The file follows with the next write.</summary>
public sealed partial class VelornSave
{
    private const string PlayedCinematic = "_OneTimeOnlyKinematic_";
    private const string UsedTerminal = "UpgradeComputer_";

    /// <summary>So that the level's cinematics play again.</summary>
    public static void DeleteKinePlayedKeysForLevel(int _level) =>
        Forget(key => key.Contains(PlayedCinematic) && key.Contains("Level_" + _level));

    public static void DeleteAllKinePlayedKeys() => Forget(IsPlayedCinematic);

    internal static bool IsPlayedCinematic(string key) => key.Contains(PlayedCinematic);

    public static void ResetAllUpgradeComputerUseStates() => Forget(key => key.Contains(UsedTerminal));

    public static void ResetAllBonusRoomsStates() => Forget(key =>
        key.Contains("BonusRoomState_") || key.Contains("BonusRoomsCplt_") || key.Contains("UpgradeComputer_Level"));

    public static void ResetAllPickedUpRecordingsStates()
    {
        Forget(key => key.Contains("_PickedUp"));
        // This key lacks the underscore before "PickedUp", so the search above doesn't catch it.
        DeleteKey("RecordingsPickedUp");
        Log.Info("Resetted ALL PICKED UP RECORDINGS states");
    }

    public static void ResetAllColorPacksStates()
    {
        Forget(key => key.Contains("CPF_Ch_") || key.Contains("ColorPack_"));
        DeleteKey("ColorPacksPickedUp");
    }

    /// <summary>
    /// Counts entries that are true. The "_PC_" after the number keeps level 1 from counting the
    /// terminals of level 12.
    /// </summary>
    public static int GetUsedTerminalsCountForLevel(int _level) => m_localPersistentData.Count(pair =>
        pair.Key.Contains($"UpgradeComputer_Level{_level}_PC_") && !pair.Key.Contains("_Up_")
        && !pair.Key.Contains("_EndGame") && ValueText.ToBool(pair.Value));

    private static void Forget(Predicate<string> isForgotten)
    {
        // The matching keys are copied first, because the table must not change while it is
        // enumerated.
        foreach (var key in m_localPersistentData.Keys.Where(key => isForgotten(key)).ToArray())
            m_localPersistentData.Remove(key);
    }
}
