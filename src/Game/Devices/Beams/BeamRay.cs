namespace Velorn.Game.Devices;

/// <summary>Ray casts for beams of light.</summary>
internal static class BeamRay
{
    /// <summary>The first obstacle. Carried things also block light, although they don't collide otherwise.</summary>
    public static bool Cast(Vector3 from, Vector3 way, float reach, int mask, out CastHit hit)
    {
        var physics = World.Current.Physics;
        var isStopped = physics.RayCast(from, way, reach, out hit, mask, hitTriggers: false);
        if (PlayerBelongings.Instance is not { HoldsCube: true }
            || !physics.RayCast(from, way, isStopped ? hit.Distance : reach, out var carried, mask & 1 << GameLayers.ActiveElement))
            return isStopped;
        hit = carried;
        return true;
    }
}
