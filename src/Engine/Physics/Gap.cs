namespace Velorn.Engine.Physics;

/// <summary>The space between a shape and what stands by it.</summary>
/// <param name="Distance">Between the surfaces; below 0, how deep they overlap.</param>
/// <param name="Normal">From the obstacle towards the shape: the shortest way out.</param>
/// <param name="Point">The nearest point on the obstacle.</param>
internal readonly record struct Gap(float Distance, Vector3 Normal, Vector3 Point);
