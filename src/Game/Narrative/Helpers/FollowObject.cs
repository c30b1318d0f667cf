namespace Velorn.Game.Narrative;

/// <summary>Stays where another thing is, after that has moved.</summary>
public sealed class FollowObject : Component
{
    public SceneObject? objectToFollow;
    public bool followPos = true;
    public bool followRot = true;

    /// <summary>Keeps its own height.</summary>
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
