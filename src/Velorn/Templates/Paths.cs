namespace Velorn.Templates;

/// <summary>Ways for things that wander by themselves. Places are given in the parent's axes.</summary>
public static class Paths
{
    /// <summary>A way that ends where it begins; two places make a way to and fro.</summary>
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
