namespace Velorn.Engine.Physics;

/// <summary>What a ray or a moved shape met first.</summary>
/// <param name="Collider">What was hit.</param>
/// <param name="Point">Where, in the world.</param>
/// <param name="Normal">The way the surface faces there.</param>
/// <param name="Distance">How far the ray or the shape came.</param>
public readonly record struct CastHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>The object that carries the collider.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The body that the collider belongs to, if any.</summary>
    public RigidBody? Body => Collider.Body;
}
