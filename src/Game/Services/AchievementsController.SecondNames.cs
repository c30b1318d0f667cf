namespace Velorn.Game.Services;

/// <summary>Other names for what is known of the player's slot and of the next one. New code reads <see cref="OwnSlot"/> and <see cref="SlotChoice"/>.</summary>
public sealed partial class AchievementsController
{
    /// <summary>The file name of the current slot, or empty.</summary>
    public static string currentActiveGPGSaveSlotFileName => OwnSlot.Current.Slot?.FileName ?? "";

    public static SavedGameSlot? currentSavedGameSlotMetadata => OwnSlot.Current.Slot;

    public static bool creatingNewGPGSaveSlot => Choice.IsNew;

    public static int cloudSavesFoundCount => Choice.Found;

    public static SavedGameSlot? cloudSaveToAutoLoad => Choice.Next;

    public static bool explicitRequestToShowSavedGamesUI
    {
        get => Choice.IsAskedFor;
        set => Choice.IsAskedFor = value;
    }

    public static IReadOnlyList<SavedGameSlot> legacySavesFound => Choice.Old;

    public static bool legacyConversionRunning => Choice.IsConverting;

    public static bool legacyConversionRequired => Choice.MayHaveOld;

    public static bool allLegacyConversionsSuccessful => Choice.AllConverted;

    public static double masterExplorerAchievementCurrentOnlineProgress => OwnSlot.Current.Progress.GetValueOrDefault(Achievements.AllRecordings);

    public static double fullColorsAchievementCurrentOnlineProgress => OwnSlot.Current.Progress.GetValueOrDefault(Achievements.AllColours);
}
