namespace Velorn.Game.Devices;

/// <summary>
/// A field across a doorway holds a carried thing back like a wall does. It is only sent home when the player himself goes
/// through: whoever just turns round beside a door keeps what he carries.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How near a veil is noticed, and how near the eyes are to it when the player goes through, in metres.</summary>
    private const float VeilNear = 2.8f, VeilPassed = 0.35f;

    private readonly Collider[] zones = new Collider[32];
    private BoxCollider? veil;

    private void FindVeil(BlocScript held)
    {
        veil = null;
        var count = World.Physics.BoxOverlaps(eyes, new Vector3(VeilNear, 0.5f, VeilNear), Quaternion.Identity, zones, 1 << Layers.IgnoreRaycast);
        foreach (var zone in zones.AsSpan(0, count))
        {
            if (zone is BoxCollider found && KillZones.IsVeil(zone.Object) && held.IsTakenBy(zone.Object)
                && (veil == null || FlatDistance(eyes, found.Object.Position) < FlatDistance(eyes, veil.Object.Position)))
                veil = found;
        }
    }

    private bool IsInVeil => veil != null && veil.Object.ToLocal(eyes) is var at
        && MathF.Abs(at.X) < veil.Size.X / 2 && MathF.Abs(at.Z) < veil.Size.Z / 2 + VeilPassed;

    /// <summary>The largest scale at which a thing held there stays on the player's side.</summary>
    private float SizeBeforeVeil(Vector3 place)
    {
        if (veil == null)
            return 1;
        var (from, to) = (veil.Object.ToLocal(eyes), veil.Object.ToLocal(place));
        if (MathF.Abs(to.X) > veil.Size.X / 2 + half.Z)
            return 1;
        var across = veil.Object.Forward;
        var reach = half.X * MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitX, upright), across))
            + half.Z * MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, upright), across));
        var side = MathF.Sign(from.Z);
        var towards = side * (from.Z - to.Z) + reach;
        return towards <= 0 ? 1 : Math.Clamp((MathF.Abs(from.Z) - veil.Size.Z / 2) / towards, SmallestSize, 1);
    }
}
