/*
 * Opens the keypad's page and fires either of two event lists on request. No entered code is
 * compared here; the caller decides which list is due.
 */
namespace Velorn.Game.Devices;

/// <summary>Checks what is entered on a keypad.</summary>
public sealed class KeycodeController : Device
{
    public EventList onWin = new();
    public EventList onWin2 = new();

    /// <summary>Opens its page.</summary>
    public override void Activate() => Object.SetActive(true);

    /// <summary>
    /// Opens the page as well, so neither direction hides it.
    /// </summary>
    public override void Deactivate() => Activate();

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        return false;
    }

    public void SendWinEvents() => onWin.Fire();

    public void SendWinEvents2() => onWin2.Fire();
}
