/*
 * Lists the names of the chapter's dialogs in one shared array.
 */
namespace Velorn.Scenes.Level1;

/// <summary>The chapter's voices.</summary>
internal static class Story
{
    /// <summary>
    /// Only the reference is read-only: writing to an element would change it for every reader.
    /// </summary>
    public static readonly string[] Voices =
    [
        "Dialog_0", "Dialog_00", "Dialog_01", "Dialog_02", "Dialog_03", "Dialog_04", "Dialog_05", "Dialog_06",
        "Dialog_08", "Dialog_09", "WellDone", "Thanks", "Arrival1", "Arrival2", "FirstHealthPackPickedUp1", "FirstHealthPackPickedUp2",
        "RespawnDialog_Level1_1_Part1", "RespawnDialog_Level1_1_Part2", "RespawnDialog_Level1_2_Part1",
        "RespawnDialog_Level1_3_Part1",
    ];
}
