namespace Velorn.Game.Devices;

/// <summary>Counts down and acts at the end.</summary>
public sealed class TimerScript : Component;
