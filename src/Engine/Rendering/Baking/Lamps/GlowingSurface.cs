using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>A fixed object whose material glows: a panel, a sign, a glowing edge.</summary>
internal sealed class GlowingSurface : BakedLamp
{
    /// <summary>
    /// Materials glow less on the screen than real lamps, so their light on walls is increased, most for small
    /// ones.
    /// </summary>
    private const float LeastStrength = 0.7f;
    private const float MoreStrength = 9f;
    private const float HalfHelpedArea = 0.3f;

    private const int Places = 12;

    /// <summary>Less light than this is ignored.</summary>
    private const float Least = 0.004f;

    private MeshRenderer renderer;
    private readonly int part;
    private readonly Matrix4x4 pose;
    private readonly (Vector3 Place, Vector3 Normal)[] points;
    private readonly float area;
    private readonly float strength;
    private readonly float radius;

    /// <summary>Of what glows, in the renderer's own space: a long rod may bear a small lamp at its end.</summary>
    private readonly Vector3 middle;

    private GlowingSurface(MeshRenderer renderer, int index, int part, Vector3 glow, float area)
        : base(index)
    {
        (this.renderer, this.part, this.area) = (renderer, part, area);
        pose = renderer.Object.WorldMatrix;
        points = Scatter(renderer, renderer.Mesh!.Parts[part], area);
        strength = StrengthOf(area);
        foreach (var (place, _) in points)
            Place += place / Places;
        foreach (var (place, _) in points)
            radius = MathF.Max(radius, Vector3.Distance(place, Place));
        middle = Matrix4x4.Invert(pose, out var inverse) ? Vector3.Transform(Place, inverse) : renderer.Mesh.Bounds.Centre;
        Range = RangeOf(area, glow);
        Refresh();
        Give();
        Brightness = LightMaths.Luminance(glow);
    }

    /// <summary>The glowing part of a renderer; null when its light would not be noticed.</summary>
    /// <param name="index">The renderer's place among those of the scene.</param>
    public static GlowingSurface? Of(MeshRenderer renderer, int index, int part)
    {
        if (renderer.MaterialOf(part) is not { IsTransparent: false } material || renderer.Mesh!.Parts[part].Length == 0)
            return null;
        var glow = material.Glow;
        if (LightMaths.Luminance(glow) < 0.15f)
            return null;
        // Small things that pulse ask again and again, so find out before anything is made.
        var area = AreaOf(renderer, renderer.Mesh.Parts[part]);
        return RangeOf(area, glow) > 0.5f ? new GlowingSurface(renderer, index, part, glow, area) : null;
    }

    private static float StrengthOf(float area) => LeastStrength + MoreStrength * HalfHelpedArea / (HalfHelpedArea + area);

    /// <summary>A flat piece shines most to its front, so it is the range there.</summary>
    private static float RangeOf(float area, Vector3 glow) =>
        MathF.Sqrt(area * LightMaths.Luminance(glow) * StrengthOf(area) / (MathF.PI * Least)) + MathF.Sqrt(area);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Shine(RayScene rays, Vector3 point, Vector3 normal, Vector3 middle, Vector3 beside, Vector3 below, bool isEdge)
    {
        // From far away it can be treated as a single point, which is faster.
        var distance = Vector3.Distance(point, Place);
        var most = strength * area / (MathF.PI * MathF.Pow(MathF.Max(distance - radius, 0.1f), 2));
        if (RaysFor(most) == 0)
            return 0;
        Span<float> parts = stackalloc float[Places];
        parts.Clear();
        var step = distance > radius * 6 ? 4 : 1;
        var sum = 0f;
        for (var i = 0; i < Places; i += step)
        {
            parts[i] = Part(points[i], point, out var way) * MathF.Max(0, Vector3.Dot(normal, way)) * step;
            sum += parts[i];
        }
        var few = RaysFor(sum);
        if (few == 0)
            return 0;
        var (tried, free, seen) = (0, 0, 0f);
        for (var i = 0; i < Places; i++)
        {
            if (parts[i] <= 0)
                continue;
            if (!isEdge && tried == few && (free == 0 || free == few))
                return free == 0 ? 0 : sum;
            var (a, b) = Spread(i);
            var from = middle + beside * a + below * b;
            var to = points[i].Place - from;
            var length = to.Length();
            tried++;
            if (length > 0.06f && rays.IsBlocked(from, to / length, length - 0.05f))
                continue;
            free++;
            seen += parts[i];
        }
        return seen;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Fall(Vector3 point, Vector3 normal)
    {
        const int step = 3;
        var sum = 0f;
        for (var i = 0; i < Places; i += step)
            sum += Part(points[i], point, out var way) * MathF.Max(0, Vector3.Dot(normal, way)) * step;
        return sum;
    }

    public override float Reach(RayScene rays, Vector3 point, bool leavesThing, out Vector3 way)
    {
        way = WayFrom(point);
        var sum = 0f;
        foreach (var one in points)
            sum += Part(one, point, out _);
        var distance = Vector3.Distance(point, Place);
        var own = MathF.Sqrt(area) / 2 + 0.1f;
        return sum > 0.001f && distance > own && rays.IsBlocked(point, way, distance - own, leavesThing) ? 0 : sum;
    }

    /// <summary>Nearly the same light from a single point, at the object's present position; null while it is dark.</summary>
    public LooseLamp? AsLamp(float part)
    {
        var glow = Read() * part;
        // The brightness at a distance of one metre, averaged over all directions.
        var light = glow * (strength * area / (2 * MathF.PI + area) * (1 + 12 / (Range * Range)));
        return glow == Vector3.Zero ? null
            : new LooseLamp(this, Vector3.Transform(middle, renderer.LastPlace), default, light, Range, Mask, LightMaths.NoCone);
    }

    public override void ContinueWith(BakedThings again) => renderer = again.Renderers[Index];

    public override bool TryContinueWith(Component next)
    {
        if (next is not MeshRenderer { Mesh: { } mesh } other || !LightMaths.IsSamePlace(other.Object.WorldMatrix, pose) || !BakedThings.AreEqual(renderer.Mesh!, mesh))
            return false;
        renderer = other;
        return true;
    }

    public override bool IsAsBaked => renderer.Exists() && LightMaths.IsSamePlace(renderer.Object.WorldMatrix, pose);

    public override bool IsGone => !renderer.Exists();

    public override (Component, int) Owner => (renderer, part);

    protected override float Breadth => radius;

    protected override Vector3 Read() =>
        renderer.Exists() && renderer.IsActiveAndEnabled && renderer.MaterialOf(part) is { } material
            ? material.Glow : Vector3.Zero;

    /// <summary>The light that one part of the surface gives to a point facing it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float Part((Vector3 Place, Vector3 Normal) from, Vector3 point, out Vector3 way)
    {
        way = from.Place - point;
        var square = way.LengthSquared();
        way /= MathF.Max(MathF.Sqrt(square), 1e-4f);
        var share = area / Places;
        return strength * share * MathF.Max(0, -Vector3.Dot(way, from.Normal)) / (MathF.PI * square + share * 4 + 0.02f);
    }

    private static float AreaOf(MeshRenderer renderer, int[] triangles)
    {
        var (place, vertices) = (renderer.Object.WorldMatrix, renderer.Mesh!.VertexArray);
        var area = 0f;
        for (var i = 0; i < triangles.Length; i += 3)
            area += AreaOf(vertices, triangles, i, place);
        return area;
    }

    private static float AreaOf(MeshVertex[] vertices, int[] triangles, int first, in Matrix4x4 place)
    {
        var a = vertices[triangles[first]].Position;
        Vector3 b = vertices[triangles[first + 1]].Position - a, c = vertices[triangles[first + 2]].Position - a;
        return Vector3.Cross(Vector3.TransformNormal(b, place), Vector3.TransformNormal(c, place)).Length() / 2;
    }

    /// <summary>Places on the triangles, more on larger ones.</summary>
    private static (Vector3, Vector3)[] Scatter(MeshRenderer renderer, int[] triangles, float area)
    {
        var place = renderer.Object.WorldMatrix;
        var vertices = renderer.Mesh!.VertexArray;
        Vector3 At(int i) => Vector3.Transform(vertices[triangles[i]].Position, place);
        var sums = new float[triangles.Length / 3];
        var sum = 0f;
        for (var i = 0; i < sums.Length; i++)
            sums[i] = sum += AreaOf(vertices, triangles, i * 3, place);
        var points = new (Vector3, Vector3)[Places];
        for (var i = 0; i < Places; i++)
        {
            var triangle = Array.FindIndex(sums, upTo => upTo >= area * (i + 0.5f) / Places);
            triangle = triangle < 0 ? sums.Length - 1 : triangle;
            Vector3 a = At(triangle * 3), b = At(triangle * 3 + 1) - a, c = At(triangle * 3 + 2) - a;
            var (u, v) = Spread(i);
            (u, v) = (u + 0.5f, v + 0.5f);
            if (u + v > 1)
                (u, v) = (1 - u, 1 - v);
            var normal = Vector3.Cross(b, c);
            points[i] = (a + b * u + c * v, normal.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(normal));
        }
        return points;
    }
}
