using System.Text;
using System.Text.Json;

namespace Velorn.Game.Services;

/// <summary>Converts slots of an earlier version to the present format, once, before a slot is chosen.</summary>
public sealed partial class AchievementsController
{
    private static bool IsOld(SavedGameSlot slot) => slot.TotalPlayTime <= TimeSpan.Zero || slot.Description is "" or "Saved Game";

    private static IEnumerator<Wait> LegacyConversionRoutine()
    {
        var choice = Choice;
        choice.AllConverted = true;
        Log.Info($"{choice.Old.Count} slots may have to be converted");
        foreach (var slot in choice.Old)
        {
            choice.IsConverting = true;
            service.OpenSlot(slot.FileName, (status, opened) => ReadOld(status, opened));
            while (choice.IsConverting)
                yield return Wait.NextFrame;
        }
        choice.MayHaveOld = !choice.AllConverted;
        choice.Old = [];
        if (choice.IsAskedFor)
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
    }

    private static void ReadOld(ServiceStatus status, SavedGameSlot? slot)
    {
        if (status == ServiceStatus.Success && slot != null)
            service.ReadSlot(slot, (isRead, bytes) => ConvertOld(isRead, slot, bytes));
        else
            EndConversion(false);
    }

    private static void ConvertOld(ServiceStatus status, SavedGameSlot slot, byte[] bytes)
    {
        var table = status == ServiceStatus.Success ? ReadOldTable(bytes) : [];
        if (!table.TryGetValue("TimeElapsedPlaying", out var seconds))
        {
            EndConversion(status == ServiceStatus.Success);
            return;
        }
        service.CommitSlot(slot, StringDocument.Write(table), Describe(table), TimeSpan.FromSeconds(Math.Clamp(ValueText.ToFloat(seconds), 1, int.MaxValue)),
            (written, _) => EndConversion(written == ServiceStatus.Success));
    }

    /// <summary>Reads the old format: Base64 text of a JSON object with a second JSON object in a string. Empty for anything else.</summary>
    internal static OrderedDictionary<string, string> ReadOldTable(byte[] bytes)
    {
        var table = new OrderedDictionary<string, string>();
        try
        {
            using var outer = JsonDocument.Parse(Convert.FromBase64String(Encoding.UTF8.GetString(bytes)));
            using var inner = JsonDocument.Parse(outer.RootElement.GetProperty("VelornSave").GetString() ?? "");
            foreach (var member in inner.RootElement.EnumerateObject())
                table[member.Name] = member.Value.ToString();
        }
        catch (Exception error) when (error is FormatException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Info("No save of an earlier version: " + error.Message);
        }
        return table;
    }

    private static void EndConversion(bool isFine)
    {
        Choice.AllConverted &= isFine;
        Choice.IsConverting = false;
    }
}
