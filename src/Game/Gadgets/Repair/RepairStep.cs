namespace Velorn.Game.Gadgets;

/// <summary>The steps of the repair, in order.</summary>
public enum RepairStep { DeadBattery, Screw, Cover, JetpackBattery, Restart, Done }
