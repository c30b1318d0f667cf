namespace Velorn.Game.Devices;

/// <summary>
/// Stacking without fiddling: a cube that is held over another one, or over a plate, is drawn square onto its middle.
/// Held over a cube's edge it goes down beside it: nothing is ever left hanging there.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How near the middles must come, and how far apart they may get again.</summary>
    private const float StackNear = 0.45f, StackFar = 0.55f;

    /// <summary>How far below the held thing a plate may lie.</summary>
    private const float PlateReach = 2;

    private readonly Collider[] below = new Collider[24];
    private SceneObject? stackedOn;

    /// <summary>The carried cube is held over another one.</summary>
    public bool IsStacking => stackedOn.Exists();

    /// <summary>Where the thing stands if it is let go at a place, and how far it must be turned for that.</summary>
    private (Vector3 Place, float Turn) Settle(BlocScript held, Vector3 place, float yaw)
    {
        var clear = Raise(place, out var under);
        var former = stackedOn;
        stackedOn = null;
        if (!held.IsPlainCube)
            return (clear, 0);
        if (under?.Get<BlocScript>() is not { IsPlainCube: true } other)
            return PlateBelow(clear) is { } plate ? Above(plate.Object, plate.Object.Forward, place, yaw) : PlateInView(held, place, yaw) ?? (clear, 0);

        var away = (place - under.Position) with { Y = 0 };
        var outwards = SideTowards(under, away);
        var distance = Vector3.Dot(away, outwards);
        if (distance < (under == former ? StackFar : StackNear))
        {
            stackedOn = under;
            return Above(under, outwards, place, yaw);
        }
        // A cube that stands askew needs more room than its half width.
        var askew = MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitX, upright), outwards));
        var width = half.X * (askew + MathF.Sqrt(1 - MathF.Min(1, askew * askew)));
        return (Raise(place + outwards * (other.HeldHalf.X + width + 0.03f - distance), out _), 0);
    }

    /// <summary>On the middle of a cube or a plate and square to it, at least as high as it is held.</summary>
    private (Vector3 Place, float Turn) Above(SceneObject thing, Vector3 side, Vector3 held, float yaw)
    {
        var off = Angles.Difference(yaw, MathF.Atan2(side.X, side.Z) * Angles.ToDegrees);
        return (Raise(thing.Position with { Y = held.Y }, out _), off - 90 * MathF.Round(off / 90));
    }

    /// <summary>A plate that still wants a weight, and that the cube would only just miss or hit with an edge.</summary>
    private BlocSwitchScript? PlateBelow(Vector3 place)
    {
        var middle = place - new Vector3(0, PlateReach / 2, 0);
        var count = World.Physics.BoxOverlaps(middle, new Vector3(half.X * 0.6f, PlateReach / 2, half.Z * 0.6f), Quaternion.Identity, below, Layers.All);
        foreach (var thing in below.AsSpan(0, count))
        {
            if (thing.Object.Get<BlocSwitchScript>() is { activated: false } plate)
                return plate;
        }
        return null;
    }

    /// <summary>
    /// He looks at a plate a little farther off, or the cube covers it: it is meant for that one, although it would come
    /// down before it.
    /// </summary>
    private (Vector3 Place, float Turn)? PlateInView(BlocScript held, Vector3 place, float yaw)
    {
        // In degrees: how near to the middle of the view, and how much the cube covers.
        const float Ahead = 1.9f, Aside = 0.4f, InView = 9, Covered = 16;
        var heading = Angles.FromEuler(0, yaw, 0);
        var middle = place + Vector3.Transform(new Vector3(0, -PlateReach / 2, Ahead / 2), heading);
        var count = World.Physics.BoxOverlaps(middle, new Vector3(Aside, PlateReach / 2, Ahead / 2), heading, below, Layers.All);
        foreach (var thing in below.AsSpan(0, count))
        {
            if (thing.Object.Get<BlocSwitchScript>() is not { activated: false } plate)
                continue;
            var way = plate.Object.Position - eyes;
            if (Angles.Between(way, Object.Parent!.Forward) > InView && Angles.Between(way, place - eyes) > Covered)
                continue;
            // So low that one sees where it belongs.
            var low = place with { Y = MathF.Min(place.Y, plate.Object.Position.Y + half.Y + 0.15f) };
            var (above, turned) = Above(plate.Object, plate.Object.Forward, low, yaw);
            if (HasRoom(held, above, turned))
                return (above, turned);
        }
        return null;
    }

    /// <summary>The side of a cube on which something lies, as a direction along the ground.</summary>
    private static Vector3 SideTowards(SceneObject cube, Vector3 away)
    {
        var (nearest, most) = (Vector3.UnitX, -1f);
        foreach (var axis in (ReadOnlySpan<Vector3>)[cube.Right, cube.Up, cube.Forward])
        {
            // One of them points up.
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
