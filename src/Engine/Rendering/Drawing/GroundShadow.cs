namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The soft dark spot below a thing that moves. Without strength there is none.</summary>
internal readonly record struct GroundShadow(Vector3 Place, Vector3 Normal, float Height, float Strength);
