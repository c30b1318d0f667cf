namespace Velorn.Game.Gadgets;

/// <summary>Hidden in a chapter; finding it opens the Halloween level.</summary>
public sealed class SecretPumpkin : Component;
