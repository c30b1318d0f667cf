namespace Velorn.Game.Devices;

/// <summary>
/// Wanders from node to node. What is left of a frame after a rest or at a node is used for the way on, so that things
/// on their ways stay in step at any frame rate.
/// </summary>
internal static class PathWalk
{
    /// <summary>A path of nodes that lie on each other must not hold up the frame.</summary>
    private const int MostNodes = 4;

    /// <param name="node">The node it goes to.</param>
    /// <param name="rest">Seconds that it still rests.</param>
    /// <param name="endsThere">Goes no further than the node.</param>
    /// <returns>Whether it has come to where it ends.</returns>
    public static bool Go(SceneObject thing, float seconds, float speed, ref SceneObject? node, ref float rest, bool endsThere = false)
    {
        for (var step = 0; seconds > 0 && step < MostNodes; step++)
        {
            if (rest > 0)
            {
                var rested = MathF.Min(rest, seconds);
                rest -= rested;
                seconds -= rested;
                continue;
            }
            if (!node.Exists() || speed <= 0)
                break;
            var far = Vector3.Distance(thing.Position, node.Position);
            thing.Position = Smoothing.MoveTowards(thing.Position, node.Position, seconds * speed);
            seconds -= far / speed;
            if (seconds < 0 || node.Get<Waypoint>() is not { nextWaypoint: { } next } here || !next.Exists())
                break;
            rest = MathF.Max(0, here.waitHere);
            node = next;
            if (endsThere)
                return true;
        }
        return false;
    }
}
