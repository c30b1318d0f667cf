namespace Velorn.Game.Devices;

/// <summary>A security camera. It only marks the object.</summary>
public sealed class LaserCameraController : Component;
