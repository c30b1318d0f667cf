namespace Velorn.Game.Devices;

/// <summary>Copies another object's position in the late frame.</summary>
public sealed class FollowObject : Component
{
    public SceneObject? objectToFollow;
    public bool followPos = true;
    public bool followRot = true;

    /// <summary>Keep the own height.</summary>
    public bool is2dLabel;

    protected override void OnLateFrame()
    {
        if (!objectToFollow.Exists())
            return;
        if (followPos)
            Object.Position = is2dLabel ? objectToFollow.Position with { Y = Object.Position.Y } : objectToFollow.Position;
        if (followRot)
            Object.Rotation = objectToFollow.Rotation;
    }
}
