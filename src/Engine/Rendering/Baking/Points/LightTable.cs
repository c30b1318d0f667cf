using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The light at all points of all surfaces, side by side: where each point lies, what it sees, what falls on it and what it throws back.
/// Each surface has points of its own. Whoever is handed a surface writes to those, on any thread, and to no others.
/// Methods that run over all points are fully optimised when first compiled, because the first time is the longest.
/// </summary>
/// <param name="sun">The sharp one, if the scene has any.</param>
internal sealed partial class LightTable(BakedLamp? sun)
{
    /// <summary>Rays that each point sends out, to find out what it gets from others.</summary>
    public const int RaysPerPoint = 6;

    /// <summary>What a ray meets instead of another point.</summary>
    public const int SeesSky = -1, SeesUnknown = -2;

    private ushort[] parts = [];

    public Vector3[] Places { get; private set; } = [];

    public SmallNormal[] Normals { get; private set; } = [];

    /// <summary>The points that each one sees, evenly over all directions in front of it.</summary>
    public SmallIndex[] Seen { get; private set; } = [];

    /// <summary>How much of the ambient light gets there.</summary>
    public SmallPart[] Open { get; private set; } = [];

    /// <summary>How far away the neighbour is whose light a point uses; 0 for all that are not inside something.</summary>
    public short[] StandIns { get; private set; } = [];

    public Vector3 Ambient { get; private set; }

    public Vector3 Sky { get; private set; }

    public int Length => Places.Length;

    /// <summary>Nobody may work on it meanwhile.</summary>
    public void Grow(int count)
    {
        Places = Grown(Places, count);
        Normals = Grown(Normals, count);
        Seen = Grown(Seen, count * RaysPerPoint);
        Open = Grown(Open, count);
        StandIns = Grown(StandIns, count);
        Array.Resize(ref parts, count);
        Array.Resize(ref direct, count);
        Array.Resize(ref ways, count);
        Array.Resize(ref sunParts, sun == null ? 0 : count);
        Array.Resize(ref thrown, count);
        Array.Resize(ref gathered, count);

        static T[] Grown<T>(T[] all, int count)
        {
            Array.Resize(ref all, count);
            return all;
        }
    }

    /// <summary>Tells whether the light from all sides has changed.</summary>
    public bool SetAround((Vector3 Ambient, Vector3 Sky) now)
    {
        if (now == (Ambient, Sky))
            return false;
        (Ambient, Sky) = now;
        return true;
    }

    /// <summary>Finds out where the points of a surface lie, and how much light they throw back.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void FindPlaces(BakedSurface surface)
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
                    Normals[at] = normal;
                    Places[at] = Vector3.Transform(point.Position, place) + normal * 0.01f;
                    parts[at] = (ushort)point.Part;
                }
            }
        }
    }

    public int StandInFor(int at) => at + StandIns[at];

    /// <summary>Whether a point sees so little that it must lie inside something.</summary>
    public bool IsInside(int at)
    {
        var unknown = 0;
        for (var ray = 0; ray < RaysPerPoint; ray++)
            unknown += Seen[at * RaysPerPoint + ray] == SeesUnknown ? 1 : 0;
        return unknown > RaysPerPoint / 2;
    }

    /// <summary>The largest first, so that none is left running alone at the end.</summary>
    public static void ForAll(BakedSurface[] bySize, Action<BakedSurface> work) =>
        Parallel.ForEach(Partitioner.Create(bySize, loadBalance: true), work);
}
