namespace Velorn.Game.Devices;

/// <summary>
/// Helps with stacking: a cube held above another one or above a plate snaps to its middle, and so do the log and the box above
/// the places where they belong.
/// Held above an edge, it is placed beside it, so that no cube ever overhangs.
/// </summary>
public sealed partial class HandController
{
    /// <summary>The distances between the middles at which it snaps in, and out again.</summary>
    private const float StackNear = 0.45f, StackFar = 0.55f;

    /// <summary>How far below the held thing a plate is detected.</summary>
    private const float PlateReach = 2;

    private readonly Collider[] below = new Collider[24];
    private SceneObject? stackedOn;

    /// <summary>The plate over which it snapped in although it is held before it, until the player clearly means another place.</summary>
    private IAwaitsThing? plateInView;

    /// <summary>It snaps onto another cube.</summary>
    public bool IsStacking => stackedOn.Exists();

    /// <summary>The final place for a thing held at a place, and the rotation needed there.</summary>
    private (Vector3 Place, float Turn) Settle(BlocScript held, Vector3 place, float yaw)
    {
        var clear = Raise(place, out var under);
        var former = stackedOn;
        stackedOn = null;
        if (held is { IsPlainCube: false, isLog: false, isPandora: false })
            return (clear, 0);
        if (!held.IsPlainCube || under?.Get<BlocScript>() is not { IsPlainCube: true } other)
            return PlateBelow(held, clear) is { } plate ? Above(plate.Middle, plate.Side, place, yaw) : PlateInView(held, clear, yaw) ?? (BeforeAnother(held, clear, yaw), 0);

        var away = (place - under.Position) with { Y = 0 };
        var outwards = SideTowards(under, away);
        var distance = Vector3.Dot(away, outwards);
        if (distance < (under == former ? StackFar : StackNear))
        {
            stackedOn = under;
            return Above(under.Position, outwards, place, yaw);
        }
        // A rotated cube needs more room than half its width.
        var askew = MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitX, upright), outwards));
        var width = half.X * (askew + MathF.Sqrt(1 - MathF.Min(1, askew * askew)));
        return (BeforeAnother(held, Raise(place + outwards * (other.HeldHalf.X + width + 0.03f - distance), out _), yaw), 0);
    }

    /// <summary>On top of the cube that the player means, although the held one would come to rest elsewhere.</summary>
    private (Vector3 Place, float Turn)? OnMeantCube(BlocScript held, Vector3 place, float yaw)
    {
        if (!held.IsPlainCube || IsStacking || plateInView != null || PlateBelow(held, place) != null || (TopInView(place) ?? WhatHides(place)) is not { } cube)
            return null;
        var (above, turned) = Above(cube.Position, SideTowards(cube, (place - cube.Position) with { Y = 0 }), place, yaw);
        if (!HasRoom(held, above, turned, isStacked: true))
            return null;
        stackedOn = cube;
        return (above, turned);
    }

    /// <summary>He looks at its top, and holds the other one only just before it. Whoever wants that one beside it looks at its side, or at the ground.</summary>
    private SceneObject? TopInView(Vector3 place)
    {
        const float FarthestLook = 3, FarthestAhead = 1.1f;
        return World.Physics.RayCast(eyes, Object.Parent!.Forward, FarthestLook, out var hit, m_layer, hitTriggers: false) && hit.Normal.Y > 0.7f
            && hit.Object.Get<BlocScript>() is { IsPlainCube: true } && FlatDistance(place, hit.Object.Position) < FarthestAhead ? hit.Object : null;
    }

    /// <summary>Whoever stands close before a cube reaches beyond it. There the held one would come to rest unseen.</summary>
    private SceneObject? WhatHides(Vector3 place) =>
        World.Physics.BoxCast(place, half, upright, -Vector3.UnitY, Deep, out var ground, m_layer, hitTriggers: false)
        && World.Physics.LineCast(eyes, place - Vector3.UnitY * ground.Distance, out var hit, m_layer, hitTriggers: false)
        && hit.Object.Get<BlocScript>() is { IsPlainCube: true } ? hit.Object : null;

    /// <summary>
    /// In front of another cube it is held down where it will stand. Higher up, it would look as if it were above the other one,
    /// which is seen through it.
    /// </summary>
    private Vector3 BeforeAnother(BlocScript held, Vector3 place, float yaw)
    {
        // From its middle to where the other cube begins.
        const float Ahead = 1.3f;
        if (!held.IsPlainCube)
            return place;
        var heading = Angles.FromEuler(0, yaw, 0);
        var middle = place + Vector3.Transform(new Vector3(0, -PlateReach / 2, Ahead / 2), heading);
        var count = World.Physics.BoxOverlaps(middle, new Vector3(half.X, PlateReach / 2, Ahead / 2), heading, below, Layers.All, hitTriggers: false);
        foreach (var thing in below.AsSpan(0, count))
        {
            if (thing.Object != held.Object && thing.Object.Get<BlocScript>() is { IsPlainCube: true }
                && World.Physics.BoxCast(place, half, upright, -Vector3.UnitY, DeepestFall, out var hit, m_layer, hitTriggers: false))
                return place with { Y = place.Y - hit.Distance + Hover };
        }
        return place;
    }

    /// <summary>The middle above a cube or plate, aligned to it, at least at the height at which it is held.</summary>
    private (Vector3 Place, float Turn) Above(Vector3 middle, Vector3 side, Vector3 held, float yaw)
    {
        var off = Angles.Difference(yaw, MathF.Atan2(side.X, side.Z) * Angles.ToDegrees);
        return (Raise(middle with { Y = held.Y }, out _), off - 90 * MathF.Round(off / 90));
    }

    /// <summary>A free plate that the thing would narrowly miss or hit with an edge.</summary>
    private IAwaitsThing? PlateBelow(BlocScript held, Vector3 place)
    {
        var middle = place - new Vector3(0, PlateReach / 2, 0);
        var count = World.Physics.BoxOverlaps(middle, new Vector3(half.X * 0.6f, PlateReach / 2, half.Z * 0.6f), Quaternion.Identity, below, Layers.All);
        foreach (var thing in below.AsSpan(0, count))
        {
            if (thing.Object.Get<IAwaitsThing>() is { } plate && plate.Awaits(held))
                return plate;
        }
        return null;
    }

    /// <summary>
    /// The player looks at a plate slightly farther away, or the cube hides it: he means that plate, although the cube would land
    /// in front of it.
    /// </summary>
    private (Vector3 Place, float Turn)? PlateInView(BlocScript held, Vector3 place, float yaw)
    {
        // In metres: how far ahead and aside. In degrees: the allowed angles from the view's middle, what the cube covers, and
        // how much farther one may look away from a plate that it has snapped to.
        const float Ahead = 2.7f, Aside = 0.4f, InView = 9, Covered = 16, Loyal = 12;
        // From farther off he must look right at it.
        const float Near = 2.4f, RightAt = 5;
        var former = plateInView;
        plateInView = null;
        var heading = Angles.FromEuler(0, yaw, 0);
        var middle = place + Vector3.Transform(new Vector3(0, -PlateReach / 2, Ahead / 2), heading);
        var count = World.Physics.BoxOverlaps(middle, new Vector3(Aside, PlateReach / 2, Ahead / 2), heading, below, Layers.All);
        foreach (var thing in below.AsSpan(0, count))
        {
            if (thing.Object.Get<IAwaitsThing>() is not { } plate || !plate.Awaits(held))
                continue;
            var way = plate.Middle - eyes;
            var more = plate == former ? Loyal : 0;
            var isNear = FlatDistance(place, plate.Middle) < Near;
            var isLookedAt = Angles.Between(way, Object.Parent!.Forward) <= (isNear ? InView : RightAt) + more;
            if (!isLookedAt && !(isNear && Angles.Between(way, place - eyes) <= Covered + more))
                continue;
            // Low enough to see where it belongs.
            var low = place with { Y = MathF.Min(place.Y, plate.Middle.Y + half.Y + 0.15f) };
            var (above, turned) = Above(plate.Middle, plate.Side, low, yaw);
            if (!HasRoom(held, above, turned))
                continue;
            plateInView = plate;
            return (above, turned);
        }
        return null;
    }

    /// <summary>The side of a cube nearest to something, as a horizontal direction.</summary>
    private static Vector3 SideTowards(SceneObject cube, Vector3 away)
    {
        var (nearest, most) = (Vector3.UnitX, -1f);
        foreach (var axis in (ReadOnlySpan<Vector3>)[cube.Right, cube.Up, cube.Forward])
        {
            // Skip the vertical axis.
            if (MathF.Abs(axis.Y) > 0.7f)
                continue;
            var side = Vector3.Normalize(axis with { Y = 0 });
            var along = Vector3.Dot(away, side);
            if (MathF.Abs(along) > most)
                (nearest, most) = (along < 0 ? -side : side, MathF.Abs(along));
        }
        return nearest;
    }
}
