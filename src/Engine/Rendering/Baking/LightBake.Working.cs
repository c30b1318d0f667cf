using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>The slow part: finding the open directions around each point, and the lamps it sees.</summary>
internal sealed partial class LightBake
{
    /// <summary>The width of the area that a point stands for, in points.</summary>
    private const float Spread = 1.5f;

    private const short IsLookingForStandIn = short.MinValue;

    /// <summary>Lists reused by each thread, as most of their content is temporary.</summary>
    [ThreadStatic]
    private static (List<int> At, List<float> Parts, float[] Rough, bool[] IsNew) finds;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Place(BakedSurface surface)
    {
        var layout = surface.Layout;
        var points = layout.FindPoints(surface.Mesh);
        var place = surface.Place;
        Matrix4x4.Invert(place, out var inverse);
        var turn = Matrix4x4.Transpose(inverse);
        surface.Paints = new Vector3[surface.Mesh.Parts.Count];
        for (var part = 0; part < surface.Paints.Length; part++)
        {
            if (surface.Renderer.MaterialOf(part) is { } material)
                surface.Paints[part] = LightMaths.ToLight(material.Colour) * (material.Texture?.AverageLight ?? Vector3.One);
        }
        // The memory between the patches still has old data, which may have had more parts.
        Array.Clear(parts, surface.First, surface.Count);
        foreach (var patch in layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var local = (patch.Top + y) * layout.Width + patch.Left + x;
                    var at = surface.First + local;
                    var point = points[local];
                    var normal = Vector3.Normalize(Vector3.TransformNormal(point.Normal, turn));
                    normals[at] = normal;
                    places[at] = Vector3.Transform(point.Position, place) + normal * 0.01f;
                    parts[at] = (ushort)point.Part;
                }
            }
        }
    }

    private void LookAround(BakedSurface surface, Obstacles obstacles)
    {
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                    LookAround(obstacles, surface.First + (patch.Top + y) * surface.Layout.Width + patch.Left + x, x, y);
            }
            FindStandIns(surface, patch);
            ShareOpenness(surface, patch);
        }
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
            var (top, bottom) = Around(y, patch.Height);
            for (var x = 0; x < patch.Width; x++)
            {
                var (left, right) = Around(x, patch.Width);
                var (sum, all) = (0f, 0f);
                for (var v = top; v <= bottom; v++)
                {
                    for (var u = left; u <= right; u++)
                    {
                        var other = first + v * width + u;
                        var share = standIns[other] == 0 ? ShareOf(v, y, patch.Height) * ShareOf(u, x, patch.Width) : 0;
                        (sum, all) = (sum + share * open[other], all + share);
                    }
                }
                found[y * patch.Width + x] = all == 0 ? open[first + y * width + x] : sum / all;
            }
        }
        for (var i = 0; i < found.Length; i++)
            open[first + i / patch.Width * width + i % patch.Width] = found[i];
    }

    private void ShineAll(BakedSurface surface, IEnumerable<BakedLamp> all, Obstacles obstacles) =>
        surface.Lamps = [.. all.Select(lamp => Shine(lamp, surface, obstacles)).OfType<LampShare>()];

    /// <summary>Stores which points of the room this one sees, evenly over all directions in front of it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LookAround(Obstacles obstacles, int at, int x, int y)
    {
        var cell = x % Pattern + y % Pattern * Pattern;
        Vector3 ahead = normals[at];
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
            ref var sees = ref seen[at * RaysPerPoint + ray];
            if (!obstacles.Rays.Trace(places[at], way, 60, out var hit))
            {
                sees = SeesSky;
                openness += 1;
                continue;
            }
            if (hit.IsBack)
                inside++;
            openness += MathF.Min(hit.Distance / OpenDistance, 1);
            sees = hit.IsBack || obstacles.PointOf(hit) is not (>= 0 and var point) ? SeesUnknown : point;
        }
        open[at] = openness / RaysPerPoint;
        standIns[at] = inside > RaysPerPoint / 2 ? IsLookingForStandIn : (short)0;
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
                if (standIns[at] != IsLookingForStandIn)
                    continue;
                standIns[at] = 0;
                var nearest = int.MaxValue;
                for (var v = Math.Max(0, y - 3); v <= Math.Min(patch.Height - 1, y + 3); v++)
                {
                    for (var u = Math.Max(0, x - 3); u <= Math.Min(patch.Width - 1, x + 3); u++)
                    {
                        var other = surface.First + (patch.Top + v) * width + patch.Left + u;
                        var distance = (u - x) * (u - x) + (v - y) * (v - y);
                        if (distance < nearest && distance > 0 && standIns[other] == 0 && !IsInside(other))
                            (nearest, standIns[at]) = (distance, (short)(other - at));
                    }
                }
            }
        }
    }

    private bool IsInside(int at)
    {
        var unknown = 0;
        for (var ray = 0; ray < RaysPerPoint; ray++)
            unknown += seen[at * RaysPerPoint + ray] == SeesUnknown ? 1 : 0;
        return unknown > RaysPerPoint / 2;
    }

    /// <summary>
    /// How much light a lamp gives to each point of a surface. Null when none reaches it; the same object as before when nothing
    /// changed.
    /// </summary>
    /// <param name="before">The result before something moved; null computes everything.</param>
    /// <param name="moved">Where something moved: only light that passes there is computed again.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private LampShare? Shine(BakedLamp lamp, BakedSurface surface, Obstacles obstacles, LampShare? before = null, Bounds[]? moved = null)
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
                    if (isNew[local] = moved == null || lamp.ShinesThrough(moved, places[at]))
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
            var beside = places[x + 1 < patch.Width ? at + 1 : at - 1] - places[at];
            var below = places[y + 1 < patch.Height ? at + width : at - width] - places[at];
            var isRim = (X: x == 0 || x + 1 == patch.Width, Y: y == 0 || y + 1 == patch.Height);
            var middle = places[at] + (isRim.X ? beside * (Spread / 4) : default) + (isRim.Y ? below * (Spread / 4) : default);
            return lamp.Shine(obstacles.Rays, places[at], normals[at], middle, beside * (isRim.X ? Spread / 2 : Spread), below * (isRim.Y ? Spread / 2 : Spread), isEdge);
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
