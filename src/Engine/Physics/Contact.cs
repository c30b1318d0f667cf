namespace Velorn.Engine.Physics;

/// <summary>Two solid colliders that touch, as told to the components of one side.</summary>
/// <param name="Own">The collider of the side that is told.</param>
/// <param name="Other">The collider it touches.</param>
/// <param name="Point">Where they touch; at the end of a contact, where they touched last.</param>
/// <param name="Normal">Away from the other collider, towards the side that is told.</param>
public readonly record struct Contact(Collider Own, Collider Other, Vector3 Point, Vector3 Normal)
{
    /// <summary>The object of the other side's body, or of its collider where it has none.</summary>
    public SceneObject Object => Other.Body?.Object ?? Other.Object;
}
