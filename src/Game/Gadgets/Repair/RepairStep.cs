namespace Velorn.Game.Gadgets;

/// <summary>What is to be done next at a dead generator.</summary>
public enum RepairStep { DeadBattery, Screw, Cover, JetpackBattery, Restart, Done }
