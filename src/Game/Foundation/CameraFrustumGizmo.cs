namespace Velorn.Game.Foundation;

/// <summary>Marks a camera for developers.</summary>
public sealed class CameraFrustumGizmo : Component;
