namespace Velorn.Templates;

/// <summary>Things that float along a closed path.</summary>
public static class Roamers
{
    /// <summary>From its position through the places, in the parent's axes, and back to the first.</summary>
    public static RoamingObjectController Glides(SceneObject thing, float speed, params ReadOnlySpan<Vector3> places)
    {
        var nodes = Paths.Round(thing.Parent!, 0, places);
        return thing.Add<RoamingObjectController>(made => (made.firstWaypoint, made.speedMultiplier) = (nodes[0], speed));
    }
}
