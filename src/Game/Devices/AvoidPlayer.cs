namespace Velorn.Game.Devices;

/// <summary>Flees from the player while it is watched from near. Disabling it ends the flight.</summary>
public sealed class AvoidPlayer : Component;
