using System.Runtime.InteropServices;

namespace Velorn.Engine.Physics;

// Before a move: resolves overlaps with things that have moved into the capsule, or into which it was placed.
internal sealed partial class CapsuleWalk
{
    /// <summary>Deeper than this part of its radius, the capsule can't have entered a face from behind.</summary>
    private const float Buried = 0.2f;

    /// <summary>Moves out of overlaps. Returns whether that was far.</summary>
    private bool GiveWay()
    {
        var from = capsule.Centre;
        for (var turn = 0; turn < Turns; turn++)
        {
            var deepest = new Gap(Skin - Slack, default, default);
            var culprit = -1;
            var isInside = false;
            var around = CollectionsMarshal.AsSpan(nearby);
            for (var i = 0; i < around.Length; i++)
            {
                if (!around[i].Bounds.Overlaps(capsule.Bounds.Grown(Skin)))
                    continue;
                var gap = capsule.GapTo(around[i]);
                if (IsInside(around[i], gap))
                {
                    // Every face of a solid leads out of it, so only the nearest one counts.
                    gap = WayToFront(around[i].Triangle, gap);
                    if (!isInside || gap.Distance > deepest.Distance)
                        (deepest, culprit, isInside) = (gap, i, true);
                }
                else if (!isInside && gap.Distance < deepest.Distance)
                {
                    (deepest, culprit) = (gap, i);
                }
            }
            if (culprit < 0)
                break;
            capsule = capsule with { Centre = capsule.Centre + deepest.Normal * (Skin - deepest.Distance) };
            if (deepest.Distance < 0 && deepest.Normal.Y < flattest)
            {
                Sides |= deepest.Normal.Y < -flattest ? CapsuleSides.Above : CapsuleSides.Sides;
                Report(new Hit(0, deepest.Normal, deepest.Point, culprit), deepest.Normal, -deepest.Normal);
            }
        }
        return Vector3.DistanceSquared(from, capsule.Centre) > 0.05f * 0.05f;
    }

    /// <summary>
    /// Whether the capsule is inside the solid that a face belongs to. It may also be in the open behind a
    /// thin wall or under a floor without an underside.
    /// </summary>
    private bool IsInside(in Obstacle obstacle, in Gap gap)
    {
        if (!obstacle.IsTriangle || gap.Distance > -capsule.Radius * Buried || Vector3.Dot(gap.Normal, obstacle.Triangle.Normal) >= 0)
            return false;
        var from = gap.Point + gap.Normal * (gap.Distance + capsule.Radius);
        return !Probe(from, -gap.Normal, gap.Distance + capsule.Radius, out _, out _);
    }

    private Gap WayToFront(in Triangle face, in Gap gap)
    {
        var middle = Vector3.Dot(capsule.Centre - face.A, face.Normal);
        var lowest = middle - MathF.Abs(Vector3.Dot(capsule.Arm, face.Normal));
        return new Gap(lowest - capsule.Radius, face.Normal, gap.Point);
    }
}
