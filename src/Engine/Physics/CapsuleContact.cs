namespace Velorn.Engine.Physics;

/// <summary>What a character capsule ran into while it moved.</summary>
/// <param name="Capsule">The capsule that moves.</param>
/// <param name="Collider">What it met.</param>
/// <param name="Point">Where, in the world.</param>
/// <param name="Normal">The way the surface faces there: up on a floor, also on its edge.</param>
/// <param name="MoveDirection">
/// The unit direction of that part of the move. A move is made in parts: upwards, sideways, downwards; so a
/// floor is met with (0, -1, 0).
/// </param>
public readonly record struct CapsuleContact(
    CharacterCapsule Capsule, Collider Collider, Vector3 Point, Vector3 Normal, Vector3 MoveDirection)
{
    /// <summary>The object that carries the collider.</summary>
    public SceneObject Object => Collider.Object;
}
