using System.Text;
using System.Text.Json;

namespace Velorn.Game.Services;

/// <summary>Converts slots of an earlier version to the present format, once, before a slot is chosen.</summary>
public sealed partial class AchievementsController
{
    /// <summary>Always the same, so that it becomes one slot, however often it is tried.</summary>
    private const string OldGuestSlot = "Velorn_Save_WithoutProfile";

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
        if (choice.OldGuest is { } game)
        {
            choice.IsConverting = true;
            GiveSlotToOldGuest(game);
            while (choice.IsConverting)
                yield return Wait.NextFrame;
        }
        choice.OldGuest = null;
        choice.MayHaveOld = !choice.AllConverted;
        choice.Old = [];
        if (choice.IsAskedFor)
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
    }

    /// <summary>Whoever played it finds it among the players. Its file goes once it is safe there.</summary>
    private static void GiveSlotToOldGuest(OrderedDictionary<string, string> game)
    {
        service.NameOfNextPlayer = Utils.GetLoc("Guest");
        service.OpenSlot(OldGuestSlot, (status, slot) =>
        {
            service.NameOfNextPlayer = "";
            if (status != ServiceStatus.Success || slot == null)
                EndConversion(false);
            else if (slot.TotalPlayTime > TimeSpan.Zero)
                End(ServiceStatus.Success);
            else
                Commit(slot, game, End);
        });

        static void End(ServiceStatus written)
        {
            if (written == ServiceStatus.Success)
                SaveFiles.DeleteWithoutProfile();
            EndConversion(written == ServiceStatus.Success);
        }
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
        if (table.ContainsKey(GameProgress.PlayTime.Key))
            Commit(slot, table, written => EndConversion(written == ServiceStatus.Success));
        else
            EndConversion(status == ServiceStatus.Success);
    }

    private static void Commit(SavedGameSlot slot, OrderedDictionary<string, string> table, Action<ServiceStatus> answer)
    {
        var seconds = ValueText.ToFloat(table.GetValueOrDefault(GameProgress.PlayTime.Key, ""));
        service.CommitSlot(slot, StringDocument.Write(table), Describe(table), TimeSpan.FromSeconds(Math.Clamp(seconds, 1, int.MaxValue)), (written, _) => answer(written));
    }

    /// <summary>Reads the old format: Base64 text of a JSON object with a second JSON object in a string. Empty for anything else.</summary>
    internal static OrderedDictionary<string, string> ReadOldTable(byte[] bytes)
    {
        try
        {
            var table = new OrderedDictionary<string, string>();
            using var outer = JsonDocument.Parse(Convert.FromBase64String(Encoding.UTF8.GetString(bytes)));
            using var inner = JsonDocument.Parse(outer.RootElement.GetProperty("VelornSave").GetString() ?? "");
            foreach (var member in inner.RootElement.EnumerateObject())
            {
                // A key with a zero can't be written any more.
                if (!member.Name.Contains('\0'))
                    table[member.Name] = member.Value.ToString();
            }
            return table;
        }
        catch (Exception error) when (error is FormatException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Info("No save of an earlier version: " + error.Message);
            return [];
        }
    }

    private static void EndConversion(bool isFine)
    {
        Choice.AllConverted &= isFine;
        Choice.IsConverting = false;
    }
}
