namespace Velorn.Templates;

/// <summary>Things that glide round without end.</summary>
public static class Roamers
{
    /// <summary>From where it is along the places, in the axes of what it hangs in, and from the last to the first again.</summary>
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
