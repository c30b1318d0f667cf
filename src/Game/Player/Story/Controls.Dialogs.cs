/*
 * Passes clip names to the HUD's dialog player, by default without delay, repetition or
 * interruption; the lines after the crash may repeat.
 */
namespace Velorn.Game.Player;

/// <summary>Shortcuts for playing dialogs.</summary>
public sealed partial class Controls
{
    public void PlayDialog(string[] clipNames, float delay = 0, bool canRepeat = false, bool interrupt = false) =>
        Hud.PlayDialog(clipNames, delay, canRepeat, interrupt);

    public void AfterCrashDialogs() =>
        PlayDialog(["WakeFromBlack1", "WakeFromBlack2", "WakeFromBlack3", "WakeFromBlack4"], canRepeat: true);
}
