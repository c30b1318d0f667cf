namespace Velorn.Game.Foundation;

/// <summary>
/// Replaces the save by another one: another player's, or another version of the same one. Each game has one slot, which it
/// names, and is copied there after every write, whether its player is signed in or not.
/// </summary>
public sealed partial class VelornSave
{
    /// <summary>These settings belong to the device and stay when the save is replaced, with the mark that they were chosen to suit it.</summary>
    private static readonly string[] deviceSettings =
        ["Resolution_Index", "LightingMode", "Quality_Setting", "AntialiasingMode", "ReflectionsProbes_Mode", "AutoConfig"];

    /// <summary>Written at each start, so they don't count as differences.</summary>
    private static readonly string[] windowSize = ["NativeWidth", "NativeHeight"];

    private static readonly Saved<string> slot = Saved.Text("Save_Slot");

    /// <summary>The game was begun without a profile, and nobody has chosen it as his since.</summary>
    private static readonly Saved<bool> isOfGuest = Saved.Switch("Of_Guest");

    /// <summary>Set by earlier versions: the game was played without a profile.</summary>
    private static readonly Saved<bool> wasWithoutProfile = Saved.Switch("Without_Slot");

    /// <summary>The file name of the slot that the save belongs to. Empty until it gets one.</summary>
    public static string SlotOfSave
    {
        get => slot.Value;
        internal set => slot.Value = value;
    }

    public static bool IsOfGuest
    {
        get => isOfGuest.Value;
        internal set => isOfGuest.Value = value;
    }

    /// <summary>Something was played.</summary>
    internal static bool HasGame => GameProgress.Level.IsSet || GameProgress.PlayTime.Value > 0;

    /// <summary>The save belongs to somebody else than the slot.</summary>
    internal static bool IsOfOther(string slotName) => SlotOfSave != slotName && SlotOfSave != "";

    /// <summary>All keys and values.</summary>
    internal static IReadOnlyDictionary<string, string> Table => m_localPersistentData;

    /// <summary>Seconds of play, at least one.</summary>
    public static TimeSpan GetTotalPlayTimeAsTimeSpan() =>
        TimeSpan.FromSeconds(Math.Clamp(GameProgress.PlayTime.Value, 1, int.MaxValue));

    internal static bool HasMorePlayTime(IReadOnlyDictionary<string, string> other) =>
        other.TryGetValue(GameProgress.PlayTime.Key, out var time)
        && (!GameProgress.PlayTime.IsSet || ValueText.ToFloat(time) > GameProgress.PlayTime.Value);

    /// <summary>The game without a profile that an earlier version kept apart. Null when there is none, or when it has gone on here since.</summary>
    internal static OrderedDictionary<string, string>? FindOldGuest()
    {
        if (SaveFiles.ReadWithoutProfile() is not { } game)
            return null;
        if (wasWithoutProfile.Value && !HasMorePlayTime(game))
        {
            SaveFiles.DeleteWithoutProfile();
            return null;
        }
        game.Remove(slot.Key);
        return game;
    }

    /// <summary>Erases the player's game, wherever a copy lies. He stays who he is: what he begins now belongs to the same slot.</summary>
    internal static void Erase()
    {
        World.Current.Files.Wait();
        DeleteAllSaveFiles();
        var (own, isGuests) = (SlotOfSave, IsOfGuest);
        BeginAnew();
        (SlotOfSave, IsOfGuest) = (own, isGuests);
        // If the program were killed now, the next start would not know whose game is to be empty.
        Instance?.FinishPendingWrites();
    }

    /// <summary>Starts an empty save. Device settings, window size and language stay.</summary>
    internal static void BeginAnew()
    {
        var kept = m_localPersistentData.Where(pair => deviceSettings.Contains(pair.Key) || windowSize.Contains(pair.Key) || pair.Key == LanguageKey).ToArray();
        Profile.Begin(new OrderedDictionary<string, string>(kept));
    }

    /// <summary>If both are versions of the same slot, the one with more play time wins; a copy of the other is kept.</summary>
    internal static void TakeOver(string fromSlot, OrderedDictionary<string, string> table)
    {
        if (fromSlot == "" || fromSlot != SlotOfSave || HasMorePlayTime(table))
            TakeOver(table);
        else if (!IsSame(table, m_localPersistentData))
            SaveFiles.KeepReplaced(table);
    }

    /// <summary>A table with one key or none is ignored.</summary>
    internal static void TakeOver(OrderedDictionary<string, string> table)
    {
        if (table.Count <= 1)
            return;
        SaveFiles.Check(table);
        var settings = m_localPersistentData.Count > 1 ? DeviceSettings() : [];
        // The replaced save is only copied if it has no slot of its own, where it would be safe anyway.
        if (m_localPersistentData.Count > 1 && !IsSame(m_localPersistentData, table) && (SlotOfSave == "" || SlotOfSave == table.GetValueOrDefault(slot.Key)))
            SaveFiles.KeepReplaced(m_localPersistentData);
        Profile.Begin(table);
        foreach (var (key, value) in settings)
            SaveKey(key, value, true);
        RequestToSave(true, false);
        Instance?.TellRestored();
    }

    private static bool IsSame(OrderedDictionary<string, string> one, OrderedDictionary<string, string> other) =>
        one.Where(pair => !windowSize.Contains(pair.Key)).ToHashSet().SetEquals(other.Where(pair => !windowSize.Contains(pair.Key)));

    private static (string Key, int Value)[] DeviceSettings() =>
        [.. deviceSettings.Where(HasKey).Select(key => (key, GetInt(key, 0, true)))];
}
