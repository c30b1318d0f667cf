namespace Velorn.Game.Gadgets;

/// <summary>Hidden in a chapter; finding it opens the Christmas level.</summary>
public sealed class SecretSanta : Component;
