namespace Velorn.Game.Devices;

/// <summary>Checks what is entered on a keypad.</summary>
public sealed class KeycodeController : Component
{
    public EventList onWin = new();
    public EventList onWin2 = new();

    public void SendWinEvents() => onWin.Fire();

    public void SendWinEvents2() => onWin2.Fire();
}
