namespace Velorn.Game.Devices;

/// <summary>
/// Copies another object's position in the late frame. One with a body is moved by physics instead, so that it pushes what is
/// in its way.
/// </summary>
public sealed class FollowObject : Component
{
    public SceneObject? objectToFollow;

    /// <summary>Must be kinematic. It follows position and rotation.</summary>
    public RigidBody? thisRB;

    public bool followPos = true;
    public bool followRot = true;

    /// <summary>Keep the own height.</summary>
    public bool is2dLabel;

    protected override void OnLateFrame()
    {
        if (!objectToFollow.Exists() || thisRB != null)
            return;
        if (followPos)
            Object.Position = is2dLabel ? objectToFollow.Position with { Y = Object.Position.Y } : objectToFollow.Position;
        if (followRot)
            Object.Rotation = objectToFollow.Rotation;
    }

    protected override void OnFixedStep()
    {
        if (objectToFollow.Exists())
            thisRB?.MoveTo(objectToFollow.Position, objectToFollow.Rotation);
    }
}
