using System.Globalization;

namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class TimerScript
{
    public float GetCurrentTime() => currentTime;
    public bool GetActivatedState() => activated && Object.ActiveInHierarchy;
}
