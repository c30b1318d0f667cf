namespace Velorn.Game.Devices;

/// <summary>
/// Stacking without fiddling: a cube that is held over another one is drawn square onto its middle. Held over its edge
/// it goes down beside it: nothing is ever left hanging there.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How near the middles must come, and how far apart they may get again.</summary>
    private const float StackNear = 0.45f, StackFar = 0.55f;

    private SceneObject? stackedOn;

    /// <summary>The carried cube is held over another one.</summary>
    public bool IsStacking => stackedOn.Exists();

    /// <summary>Where the thing stands if it is let go at a place, and how far it must be turned for that.</summary>
    private (Vector3 Place, float Turn) Settle(BlocScript held, Vector3 place, float yaw)
    {
        var clear = Raise(place, out var under);
        var former = stackedOn;
        stackedOn = null;
        if (!held.IsPlainCube || under?.Get<BlocScript>() is not { IsPlainCube: true } other)
            return (clear, 0);

        var away = (place - under.Position) with { Y = 0 };
        var outwards = SideTowards(under, away);
        var distance = Vector3.Dot(away, outwards);
        if (distance < (under == former ? StackFar : StackNear))
        {
            stackedOn = under;
            var off = Angles.Difference(yaw, MathF.Atan2(outwards.X, outwards.Z) * Angles.ToDegrees);
            return (Raise(under.Position with { Y = place.Y }, out _), off - 90 * MathF.Round(off / 90));
        }
        // A cube that stands askew needs more room than its half width.
        var askew = MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitX, upright), outwards));
        var width = half.X * (askew + MathF.Sqrt(1 - MathF.Min(1, askew * askew)));
        return (Raise(place + outwards * (other.HeldHalf.X + width + 0.03f - distance), out _), 0);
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
