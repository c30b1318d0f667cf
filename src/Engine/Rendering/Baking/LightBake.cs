using System.Runtime.CompilerServices;
using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The light of fixed lamps on fixed things, worked out once for a scene: soft shadows, light thrown back by
/// walls, and dark corners. Each lamp's share is kept apart from its colour, so lamps can be switched, dimmed
/// and recoloured afterwards at the price of adding the shares up again.
/// Everything that runs over all points is compiled fully at once, as it works hardest the first time it is used.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>The width of the light map in points.</summary>
    public const int MapWidth = 1024;

    /// <summary>How many ways each point looks for light thrown back. Neighbours look different ways and share.</summary>
    private const int Looks = 6;

    /// <summary>Neighbours differ within squares of this many points a side.</summary>
    private const int Pattern = 4;

    private const int Cells = Pattern * Pattern;

    /// <summary>A wall nearer than this takes part of the ambient light away.</summary>
    private const float OpenDistance = 2.5f;

    private const int SeesSky = -1;
    private const int SeesUnknown = -2;

    private readonly record struct Corner(int Surface, Vector2 A, Vector2 B, Vector2 C);

    private readonly List<BakedSurface> surfaces = [];
    private readonly BakedSurface[] bySize;
    private readonly List<BakedLamp> lamps = [];
    private readonly Dictionary<MeshRenderer, BakedSurface> byRenderer = [];
    private readonly Dictionary<Light, BakedLight> byLight = [];
    private readonly int fingerprint;
    private readonly RayScene rays;
    private readonly Corner[] triangles;

    // Of all points of all surfaces.
    private readonly Vector3[] places;
    private readonly Vector3[] normals;
    private readonly Vector3[] paints;
    private readonly float[] open;
    private readonly int[] seen;

    /// <summary>Points that lie inside something take the light of this one, a neighbour.</summary>
    private readonly int[] standIns;

    private readonly Vector3 ambient;
    private readonly Vector3 sky;

    private LightBake(BakedThings things)
    {
        fingerprint = things.Fingerprint;
        (ambient, sky) = (things.Ambient, things.Sky);
        foreach (var (i, light) in things.Lights.Index())
            lamps.Add(byLight[light] = new BakedLight(light, i));
        var corners = new List<Vector3>();
        var found = new List<Corner>();
        var count = 0;
        foreach (var (i, renderer) in things.Renderers.Index())
        {
            var mesh = renderer.Mesh!;
            for (var part = 0; part < mesh.Parts.Count; part++)
            {
                if (GlowingSurface.Of(renderer, i, part) is { } glowing)
                    lamps.Add(glowing);
            }
            var surface = -1;
            if (mesh.IsMeasured)
            {
                surface = surfaces.Count;
                var made = new BakedSurface(renderer, i, LightLayout.Of(mesh), count);
                surfaces.Add(made);
                byRenderer[renderer] = made;
                count += made.Count;
            }
            if (renderer is { IsActiveAndEnabled: true, CastsShadows: true })
                AddTriangles(renderer, mesh, surface, corners, found);
        }
        bySize = [.. surfaces.OrderByDescending(surface => surface.Count)];
        rays = new RayScene([.. corners]);
        triangles = [.. found];
        places = new Vector3[count];
        normals = new Vector3[count];
        paints = new Vector3[count];
        open = new float[count];
        seen = new int[count * Looks];
        standIns = new int[count];
        direct = new Vector3[count];
        ways = new Vector3[count];
        thrown = new Vector3[count];
        gathered = new Vector3[count];
        MapHeight = Pack();
        Light = new Half[MapWidth * MapHeight * 4];
        Way = new byte[MapWidth * MapHeight * 4];
    }

    public int MapHeight { get; }

    /// <summary>
    /// Works out the light of everything fixed in the world. When nothing differs from the last time, that is taken over.
    /// </summary>
    public static LightBake Make(World world, LightBake? last)
    {
        var things = new BakedThings(world);
        if (last != null && last.fingerprint == things.Fingerprint)
        {
            last.Follow(things);
            return last;
        }
        var bake = new LightBake(things);
        bake.ForAllSurfaces(bake.Bake);
        foreach (var surface in bake.surfaces)
        {
            foreach (var share in surface.Lamps)
                share.Lamp.Reaches.Add((surface, share.Parts));
        }
        bake.AddUpAll();
        return bake;
    }

    /// <summary>The largest first, or one of them would still be at work when all others are done.</summary>
    private void ForAllSurfaces(Action<BakedSurface> work) =>
        Parallel.ForEach(Partitioner.Create(bySize, loadBalance: true), work);

    private void Follow(BakedThings again)
    {
        byRenderer.Clear();
        foreach (var surface in surfaces)
        {
            surface.Renderer = again.Renderers[surface.Index];
            surface.Mesh = surface.Renderer.Mesh!;
            byRenderer[surface.Renderer] = surface;
        }
        byLight.Clear();
        foreach (var lamp in lamps)
            lamp.Follow(again);
        foreach (var (i, light) in again.Lights.Index())
            byLight[light] = (BakedLight)lamps[i];
    }

    public BakedSurface? Find(MeshRenderer renderer) =>
        byRenderer.TryGetValue(renderer, out var surface) && surface.Place == renderer.LastPlace && surface.Mesh == renderer.Mesh
            ? surface : null;

    /// <summary>Whether the map has this lamp's light. One that came later has to be drawn like one that moves.</summary>
    public bool Holds(Light light) => byLight.TryGetValue(light, out var lamp) && lamp.IsAsBaked;

    private static void AddTriangles(MeshRenderer renderer, Mesh mesh, int surface, List<Vector3> corners, List<Corner> found)
    {
        var place = renderer.Object.WorldMatrix;
        var isMirrored = place.GetDeterminant() < 0;
        var uvs = surface < 0 ? null : LightLayout.Of(mesh).Uvs;
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            // Lamps shine through their own glass.
            if (renderer.MaterialOf(part) is not { IsTransparent: false } material || IsLamp(material))
                continue;
            var triangles = mesh.Parts[part];
            for (var i = 0; i < triangles.Length; i += 3)
            {
                int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
                if (isMirrored)
                    (b, c) = (c, b);
                corners.Add(Vector3.Transform(mesh.Vertices[a].Position, place));
                corners.Add(Vector3.Transform(mesh.Vertices[b].Position, place));
                corners.Add(Vector3.Transform(mesh.Vertices[c].Position, place));
                found.Add(uvs == null ? new Corner(-1, default, default, default) : new Corner(surface, uvs[a], uvs[b], uvs[c]));
            }
        }
    }

    private static bool IsLamp(Material material) =>
        LightMaths.Luminance(LightMaths.ToLight(material.Emission)) > 1.5f;

    /// <summary>Gives each surface its place in the light map, highest first, and tells the height.</summary>
    private int Pack()
    {
        int left = 0, top = 0, row = 0;
        foreach (var surface in surfaces.OrderByDescending(one => one.Layout.Height))
        {
            if (left + surface.Layout.Width > MapWidth)
                (left, top, row) = (0, top + row, 0);
            (surface.Left, surface.Top) = (left, top);
            left += surface.Layout.Width;
            row = Math.Max(row, surface.Layout.Height);
        }
        // Software drawing has one way to read textures with such heights, and another for all others.
        return (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(4, top + row));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Bake(BakedSurface surface)
    {
        var layout = surface.Layout;
        var points = layout.Points;
        var place = surface.Place;
        Matrix4x4.Invert(place, out var inverse);
        var turn = Matrix4x4.Transpose(inverse);
        var paintOf = new Vector3[surface.Renderer.Mesh!.Parts.Count];
        for (var part = 0; part < paintOf.Length; part++)
        {
            if (surface.Renderer.MaterialOf(part) is { } material)
                paintOf[part] = LightMaths.ToLight(material.Colour) * (material.Texture?.AverageLight ?? Vector3.One);
        }
        foreach (var patch in layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var local = (patch.Top + y) * layout.Width + patch.Left + x;
                    var at = surface.First + local;
                    var point = points[local];
                    normals[at] = Vector3.Normalize(Vector3.TransformNormal(point.Normal, turn));
                    places[at] = Vector3.Transform(point.Position, place) + normals[at] * 0.01f;
                    paints[at] = paintOf[point.Part];
                    LookAround(at, x, y);
                }
            }
            FindStandIns(surface, patch);
        }
        surface.Lamps = [.. lamps.Select(lamp => Shine(lamp, surface)).OfType<LampShare>()];
    }

    /// <summary>Remembers which points of the room this one sees, evenly over everything before it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LookAround(int at, int x, int y)
    {
        var cell = x % Pattern + y % Pattern * Pattern;
        var (right, up) = Across(normals[at]);
        var inside = 0;
        var openness = 0f;
        for (var look = 0; look < Looks; look++)
        {
            // Each look takes a ring around straight ahead, and the points of a square share out the ring evenly.
            var turn = (cell * 7 % Cells / (float)Cells + look * 0.6180340f) % 1 * MathF.Tau;
            var part = (look + (cell * 11 % Cells + 0.5f) / Cells) / Looks;
            var aside = MathF.Sqrt(part);
            var (sin, cos) = MathF.SinCos(turn);
            var way = (right * cos + up * sin) * aside + normals[at] * MathF.Sqrt(1 - part);
            ref var sees = ref seen[at * Looks + look];
            if (!rays.Trace(places[at], way, 60, out var hit))
            {
                sees = SeesSky;
                openness += 1;
                continue;
            }
            if (hit.IsBack)
                inside++;
            openness += MathF.Min(hit.Distance / OpenDistance, 1);
            sees = hit.IsBack ? SeesUnknown : PointOf(hit);
        }
        open[at] = openness / Looks;
        standIns[at] = inside > Looks / 2 ? -1 : at;
    }

    private int PointOf(in RayHit hit)
    {
        var triangle = triangles[hit.Triangle];
        if (triangle.Surface < 0)
            return SeesUnknown;
        var surface = surfaces[triangle.Surface];
        var uv = triangle.A + (triangle.B - triangle.A) * hit.B + (triangle.C - triangle.A) * hit.C;
        return surface.First + Math.Min((int)uv.Y, surface.Layout.Height - 1) * surface.Layout.Width
            + Math.Min((int)uv.X, surface.Layout.Width - 1);
    }

    /// <summary>Light must not seep out of points that lie inside a wall: they take a neighbour's.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindStandIns(BakedSurface surface, LightPatch patch)
    {
        var width = surface.Layout.Width;
        for (var y = 0; y < patch.Height; y++)
        {
            for (var x = 0; x < patch.Width; x++)
            {
                var at = surface.First + (patch.Top + y) * width + patch.Left + x;
                if (standIns[at] == at)
                    continue;
                standIns[at] = at;
                var nearest = int.MaxValue;
                for (var v = Math.Max(0, y - 3); v <= Math.Min(patch.Height - 1, y + 3); v++)
                {
                    for (var u = Math.Max(0, x - 3); u <= Math.Min(patch.Width - 1, x + 3); u++)
                    {
                        var other = surface.First + (patch.Top + v) * width + patch.Left + u;
                        var distance = (u - x) * (u - x) + (v - y) * (v - y);
                        if (distance < nearest && distance > 0 && standIns[other] == other && !IsInside(other))
                            (nearest, standIns[at]) = (distance, other);
                    }
                }
            }
        }
    }

    private bool IsInside(int at)
    {
        var unknown = 0;
        for (var look = 0; look < Looks; look++)
            unknown += seen[at * Looks + look] == SeesUnknown ? 1 : 0;
        return unknown > Looks / 2;
    }

    /// <summary>What a lamp gives to each point of a surface; null when nothing reaches it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private LampShare? Shine(BakedLamp lamp, BakedSurface surface)
    {
        var bounds = surface.Renderer.Mesh!.Bounds.Transformed(surface.Place);
        if (!Layers.Contains(lamp.Mask, surface.Renderer.Object.Layer)
            || Vector3.DistanceSquared(bounds.Nearest(lamp.Place), lamp.Place) >= lamp.Range * lamp.Range)
            return null;
        float[]? parts = null;
        var width = surface.Layout.Width;
        foreach (var patch in surface.Layout.Patches)
        {
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var local = (patch.Top + y) * width + patch.Left + x;
                    var at = surface.First + local;
                    // Rays start all over the point's own square, so that shadows have no steps.
                    var beside = places[x + 1 < patch.Width ? at + 1 : at - 1] - places[at];
                    var below = places[y + 1 < patch.Height ? at + width : at - width] - places[at];
                    var part = lamp.Shine(rays, places[at], normals[at], beside, below);
                    if (part > 0)
                        (parts ??= new float[surface.Count])[local] = part;
                }
            }
        }
        return parts == null ? null : new LampShare(lamp, parts);
    }

    private static (Vector3 Right, Vector3 Up) Across(Vector3 normal)
    {
        var right = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        return (right, Vector3.Cross(right, normal));
    }
}
