namespace Velorn.Templates;

/// <summary>Things that float along a closed path.</summary>
public static class Roamers
{
    /// <summary>From its position through the places, in the parent's axes, and back to the first.</summary>
    public static RoamingObjectController Glides(SceneObject thing, float speed, params ReadOnlySpan<Vector3> places)
    {
        var path = thing.Parent!.Group("Path");
        var nodes = new Waypoint[places.Length];
        for (var i = 0; i < nodes.Length; i++)
            nodes[i] = path.Group("Node", places[i]).Add<Waypoint>();
        for (var i = 0; i < nodes.Length; i++)
            nodes[i].nextWaypoint = nodes[(i + 1) % nodes.Length].Object;
        return thing.Add<RoamingObjectController>(made => (made.firstWaypoint, made.speedMultiplier) = (nodes[0], speed));
    }
}
