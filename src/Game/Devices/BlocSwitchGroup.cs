namespace Velorn.Game.Devices;

/// <summary>Pressure plates that count together.</summary>
public sealed class BlocSwitchGroup : Component;
