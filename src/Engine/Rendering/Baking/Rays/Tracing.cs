using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The slow part: sends out rays from all points of a surface, to find out what each sees around it, and which lamps. It writes to no
/// other points.
/// </summary>
internal sealed class Tracing(LightTable table, Obstacles obstacles)
{
    private const int RaysPerPoint = LightTable.RaysPerPoint, Cells = Neighbours.Square * Neighbours.Square;

    /// <summary>A wall nearer than this reduces the ambient light.</summary>
    private const float OpenDistance = 2.5f;

    /// <summary>The width of the area that a point stands for, in points.</summary>
    private const float Spread = 1.5f;

    private const short IsLookingForStandIn = short.MinValue;

    /// <summary>Lists reused by each thread, as most of their content is temporary.</summary>
    [ThreadStatic]
    private static (List<int> At, List<float> Parts, float[] Rough, bool[] IsNew) finds;

    /// <summary>Finds out what each point of a surface sees.</summary>
    public void LookAround(BakedSurface surface)
    {
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                    LookAround(surface.First + (patch.Top + y) * surface.Layout.Width + patch.Left + x, x, y);
            }
            FindStandIns(surface, patch);
            ShareOpenness(surface, patch);
        }
    }

    /// <summary>The same for those that lay inside something, within a box. Tells whether there are any.</summary>
    public bool LookAgain(BakedSurface surface, Bounds within)
    {
        var hasLooked = false;
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var at = surface.First + (patch.Top + y) * surface.Layout.Width + patch.Left + x;
                    if (table.StandIns[at] == 0 && !table.IsInside(at) || !within.Contains(table.Places[at]))
                        continue;
                    if (!hasLooked)
                        surface.GoOver(surface.Shown ?? table.FallsOn(surface), Pace.Quick);
                    LookAround(at, x, y);
                    hasLooked = true;
                }
            }
            FindStandIns(surface, patch);
        }
        return hasLooked;
    }

    /// <summary>Each point looked into a few ways only, so it takes the mean of those around it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void ShareOpenness(BakedSurface surface, LightPatch patch)
    {
        var width = surface.Layout.Width;
        var first = surface.First + patch.Top * width + patch.Left;
        var found = new float[patch.Width * patch.Height];
        for (var y = 0; y < patch.Height; y++)
        {
            var (top, bottom) = Neighbours.Around(y, patch.Height);
            for (var x = 0; x < patch.Width; x++)
            {
                var (left, right) = Neighbours.Around(x, patch.Width);
                var (sum, all) = (0f, 0f);
                for (var v = top; v <= bottom; v++)
                {
                    for (var u = left; u <= right; u++)
                    {
                        var other = first + v * width + u;
                        var share = table.StandIns[other] == 0 ? Neighbours.ShareOf(v, y, patch.Height) * Neighbours.ShareOf(u, x, patch.Width) : 0;
                        (sum, all) = (sum + share * table.Open[other], all + share);
                    }
                }
                found[y * patch.Width + x] = all == 0 ? table.Open[first + y * width + x] : sum / all;
            }
        }
        for (var i = 0; i < found.Length; i++)
            table.Open[first + i / patch.Width * width + i % patch.Width] = found[i];
    }

    /// <summary>Finds out which lamps shine on a surface.</summary>
    public void ShineAll(BakedSurface surface, IEnumerable<BakedLamp> all) =>
        surface.Begin([.. all.Select(lamp => Shine(lamp, surface)).OfType<LampShare>()]);

    /// <summary>Stores which points of the room this one sees, evenly over all directions in front of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LookAround(int at, int x, int y)
    {
        var cell = x % Neighbours.Square + y % Neighbours.Square * Neighbours.Square;
        Vector3 ahead = table.Normals[at];
        var (right, up) = Across(ahead);
        var inside = 0;
        var openness = 0f;
        for (var ray = 0; ray < RaysPerPoint; ray++)
        {
            // Each ray has its own ring around the normal, and the points of a square share out the ring evenly.
            var turn = (cell * 7 % Cells / (float)Cells + ray * 0.6180340f) % 1 * MathF.Tau;
            var part = (ray + (cell * 11 % Cells + 0.5f) / Cells) / RaysPerPoint;
            var aside = MathF.Sqrt(part);
            var (sin, cos) = MathF.SinCos(turn);
            var way = (right * cos + up * sin) * aside + ahead * MathF.Sqrt(1 - part);
            ref var sees = ref table.Seen[at * RaysPerPoint + ray];
            if (!obstacles.Rays.Trace(table.Places[at], way, 60, out var hit))
            {
                sees = LightTable.SeesSky;
                openness += 1;
                continue;
            }
            if (hit.IsBack)
                inside++;
            openness += MathF.Min(hit.Distance / OpenDistance, 1);
            sees = hit.IsBack || obstacles.PointOf(hit) is not (>= 0 and var point) ? LightTable.SeesUnknown : point;
        }
        table.Open[at] = openness / RaysPerPoint;
        table.StandIns[at] = inside > RaysPerPoint / 2 ? IsLookingForStandIn : (short)0;
    }

    /// <summary>Points inside a wall would be black, so they use a neighbour's light.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindStandIns(BakedSurface surface, LightPatch patch)
    {
        var width = surface.Layout.Width;
        for (var y = 0; y < patch.Height; y++)
        {
            for (var x = 0; x < patch.Width; x++)
            {
                var at = surface.First + (patch.Top + y) * width + patch.Left + x;
                if (table.StandIns[at] != IsLookingForStandIn)
                    continue;
                table.StandIns[at] = 0;
                var nearest = int.MaxValue;
                for (var v = Math.Max(0, y - 3); v <= Math.Min(patch.Height - 1, y + 3); v++)
                {
                    for (var u = Math.Max(0, x - 3); u <= Math.Min(patch.Width - 1, x + 3); u++)
                    {
                        var other = surface.First + (patch.Top + v) * width + patch.Left + u;
                        var distance = (u - x) * (u - x) + (v - y) * (v - y);
                        if (distance < nearest && distance > 0 && table.StandIns[other] == 0 && !table.IsInside(other))
                            (nearest, table.StandIns[at]) = (distance, (short)(other - at));
                    }
                }
            }
        }
    }

    /// <summary>
    /// How much light a lamp gives to each point of a surface. Null when none reaches it; the same object as before when nothing
    /// changed.
    /// </summary>
    /// <param name="before">The result before something moved; null computes everything.</param>
    /// <param name="moved">Where something moved: only light that passes there is computed again.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public LampShare? Shine(BakedLamp lamp, BakedSurface surface, LampShare? before = null, Bounds[]? moved = null)
    {
        if (!lamp.CanReach(surface))
            return null;
        var (found, parts, rough, isNew) = finds = (finds.At ?? [], finds.Parts ?? [],
            finds.Rough?.Length >= surface.Count ? finds.Rough : new float[surface.Count], finds.IsNew?.Length >= surface.Count ? finds.IsNew : new bool[surface.Count]);
        found.Clear();
        parts.Clear();
        var width = surface.Layout.Width;
        var known = 0;
        var isLit = false;
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var local = (patch.Top + y) * width + patch.Left + x;
                    var at = surface.First + local;
                    var part = 0f;
                    // Both lists have the points in the same order, so one pass over both is enough.
                    if (before != null && known < before.At.Length && before.At[known] == local)
                        part = before.Parts[known++];
                    if (isNew[local] = moved == null || lamp.ShinesThrough(moved, table.Places[at]))
                    {
                        part = ShineOn(patch, x, y, isEdge: false);
                    }
                    rough[local] = MathF.Max(part, 0);
                    isLit |= part > 0;
                }
            }
        }
        if (!isLit)
            return null;
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var local = (patch.Top + y) * width + patch.Left + x;
                    var part = isNew[local] && IsEdge(surface, patch, rough, x, y) ? ShineOn(patch, x, y, isEdge: true) : rough[local];
                    if (part <= 0)
                        continue;
                    found.Add(local);
                    parts.Add(part);
                }
            }
        }
        if (before != null && CollectionsMarshal.AsSpan(found).SequenceEqual(before.At) && CollectionsMarshal.AsSpan(parts).SequenceEqual(before.Parts))
            return before;
        return found.Count == 0 ? null : new LampShare(lamp, surface, [.. found], [.. parts]);

        float ShineOn(in LightPatch patch, int x, int y, bool isEdge)
        {
            var at = surface.First + (patch.Top + y) * width + patch.Left + x;
            // Rays start all over the point's square and slightly beyond, so that shadows have no steps. At the
            // rim they stay inside, because there may be a wall beyond. The light itself is computed at the rim, so
            // that neighbouring objects match.
            var beside = table.Places[x + 1 < patch.Width ? at + 1 : at - 1] - table.Places[at];
            var below = table.Places[y + 1 < patch.Height ? at + width : at - width] - table.Places[at];
            var isRim = (X: x == 0 || x + 1 == patch.Width, Y: y == 0 || y + 1 == patch.Height);
            var middle = table.Places[at] + (isRim.X ? beside * (Spread / 4) : default) + (isRim.Y ? below * (Spread / 4) : default);
            return lamp.Shine(obstacles.Rays, table.Places[at], table.Normals[at], middle, beside * (isRim.X ? Spread / 2 : Spread), below * (isRim.Y ? Spread / 2 : Spread), isEdge);
        }
    }

    /// <summary>
    /// Whether a point is lit and a neighbour isn't, or the reverse. Such points need many rays, or the shadow's edge would
    /// have steps.
    /// </summary>
    private static bool IsEdge(BakedSurface surface, LightPatch patch, float[] rough, int x, int y)
    {
        var width = surface.Layout.Width;
        var local = (patch.Top + y) * width + patch.Left + x;
        var isLit = rough[local] > 0;
        return x > 0 && rough[local - 1] > 0 != isLit || x + 1 < patch.Width && rough[local + 1] > 0 != isLit
            || y > 0 && rough[local - width] > 0 != isLit || y + 1 < patch.Height && rough[local + width] > 0 != isLit;
    }

    private static (Vector3 Right, Vector3 Up) Across(Vector3 normal)
    {
        var right = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        return (right, Vector3.Cross(right, normal));
    }
}
