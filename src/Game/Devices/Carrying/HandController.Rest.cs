namespace Velorn.Game.Devices;

/// <summary>
/// A cube is only held where it comes to rest right below. Over the edge of a step, a ledge or another cube it would tip over and
/// end up elsewhere: it moves onto that or off it, whichever is nearer.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How far below the held cube the ground is looked at, and how far it may move to be steady, in metres.</summary>
    private const float Deep = 4, FarthestToRest = 0.7f;

    /// <summary>How far on each side of its middle it must be borne, in metres.</summary>
    private const float Borne = 0.12f;

    /// <summary>Points along each side of its bottom where the ground is felt, and directions in which it could tip over.</summary>
    private const int Feelers = 5, TipWays = 8;

    /// <summary>So far from its place, in metres, it is on its way there, for so many seconds at most.</summary>
    private const float Astray = 0.1f, LongestWay = 0.4f;

    private float astray;
    private bool isPuttingDown;
    private float untilPutDown;

    private readonly Vector3[] borne = new Vector3[Feelers * Feelers];

    /// <summary>The nearest place where it does not tip over, or null.</summary>
    private Vector3? FindRest(BlocScript held, Vector3 place, float turned, float yaw)
    {
        if (TipsTo(place, turned) is not { } way)
            return place;
        for (var off = Step; off <= FarthestToRest; off += Step)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var moved = Raise(place + way * (off * side), out _);
                if (moved.Y <= place.Y + Hover && TipsTo(moved, turned) == null && HasRoom(held, moved, turned))
                    return BeforeAnother(held, moved, yaw);
            }
        }
        return null;
    }

    /// <summary>
    /// Whether it is still seen elsewhere than where it will stand, as when the player has just turned to a wall. It is then put
    /// down once it has arrived.
    /// </summary>
    internal bool PutsDownSoon(BlocScript held)
    {
        if (!held.IsPlainCube || astray < Astray || untilPutDown <= 0 && isPuttingDown)
            return false;
        if (!isPuttingDown)
            (isPuttingDown, untilPutDown) = (true, LongestWay);
        return true;
    }

    private void PutDownOnArrival(BlocScript held)
    {
        if (!isPuttingDown)
            return;
        untilPutDown -= Time.Delta;
        if (astray >= Astray && untilPutDown > 0)
            return;
        held.FingerHit();
        isPuttingDown = false;
    }

    /// <summary>The horizontal direction in which a cube dropped there would tip over. Null if it stays, or falls into the depths.</summary>
    private Vector3? TipsTo(Vector3 place, float turned)
    {
        const float Uneven = 0.04f;
        var rotation = Turned(turned);
        if (!World.Physics.BoxCast(place, half, rotation, -Vector3.UnitY, Deep, out var hit, m_layer, hitTriggers: false))
            return null;
        // On even ground, its corners tell enough.
        if (IsBorne(-1, -1, out _) && IsBorne(1, -1, out _) && IsBorne(-1, 1, out _) && IsBorne(1, 1, out _))
            return null;
        var count = 0;
        for (var i = 0; i < borne.Length; i++)
        {
            if (IsBorne(i % Feelers * 2f / (Feelers - 1) - 1, i / Feelers * 2f / (Feelers - 1) - 1, out var point))
                borne[count++] = point;
        }
        var (worst, least) = (Vector3.Zero, Borne);
        for (var i = 0; i < TipWays; i++)
        {
            var way = Vector3.Transform(Vector3.UnitX, rotation * Angles.FromEuler(0, 360f / TipWays * i, 0));
            var most = -half.X;
            foreach (var point in borne.AsSpan(0, count))
                most = MathF.Max(most, Vector3.Dot(point, way));
            if (most < least)
                (worst, least) = (way, most);
        }
        return least < Borne ? worst : null;

        bool IsBorne(float x, float z, out Vector3 point)
        {
            point = Vector3.Transform(new Vector3(x * half.X, 0, z * half.Z) * 0.97f, rotation);
            return World.Physics.RayCast(place + point, -Vector3.UnitY, half.Y + hit.Distance + Uneven, out _, m_layer, hitTriggers: false);
        }
    }
}
