namespace Velorn.Game.Gadgets;

/// <summary>The mark of a taser shot, hung on what it hit.</summary>
public sealed class Impact : Component;
