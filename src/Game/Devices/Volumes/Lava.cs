namespace Velorn.Game.Devices;

/// <summary>Something hot and opaque above a kill zone. Its object stands as high as its surface.</summary>
public sealed class Lava : Component;
