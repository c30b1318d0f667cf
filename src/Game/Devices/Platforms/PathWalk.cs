namespace Velorn.Game.Devices;

/// <summary>
/// Movement along a path of nodes. Time left after a wait or at a node is used for the next section, so
/// the speed does not depend on the frame rate.
/// </summary>
internal static class PathWalk
{
    /// <summary>The limit for one frame, in case all nodes are at the same place.</summary>
    private const int MostNodes = 4;

    /// <param name="node">The next node.</param>
    /// <param name="rest">Seconds of waiting left.</param>
    /// <param name="endsThere">Stop at that node.</param>
    /// <returns>Whether it has arrived at that node.</returns>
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
