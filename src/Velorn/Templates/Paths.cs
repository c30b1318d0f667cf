namespace Velorn.Templates;

/// <summary>Paths for things that move by themselves. Places are in the parent's axes.</summary>
public static class Paths
{
    /// <summary>A closed path. With two places it leads back and forth.</summary>
    /// <param name="rest">Seconds at each place.</param>
    public static Waypoint[] Round(SceneObject parent, float rest, params ReadOnlySpan<Vector3> places)
    {
        var path = parent.Group("Path");
        var nodes = new Waypoint[places.Length];
        for (var i = 0; i < places.Length; i++)
            nodes[i] = path.Group(i.ToString(), places[i]).Add<Waypoint>(node => node.waitHere = rest);
        for (var i = 0; i < nodes.Length; i++)
            nodes[i].nextWaypoint = nodes[(i + 1) % nodes.Length].Object;
        return nodes;
    }
}
