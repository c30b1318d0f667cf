namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The soft shadow below a moving thing. None if its strength is 0.</summary>
internal readonly record struct GroundShadow(Vector3 Place, Vector3 Normal, float Height, float Strength);
