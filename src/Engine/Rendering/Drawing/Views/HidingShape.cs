using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// What of a mesh is worth drawing into a <see cref="DepthSketch"/>: its large triangles, each corner once. Bevels and other
/// small ones hide nothing.
/// </summary>
internal sealed class HidingShape
{
    /// <summary>As a part of the largest triangle.</summary>
    private const float LeastArea = 0.03f;

    private static readonly ConditionalWeakTable<Mesh, HidingShape> known = [];

    private HidingShape(Mesh mesh)
    {
        var places = mesh.VertexArray;
        var all = mesh.Parts.SelectMany(part => part.Chunk(3)).Select(corners => (Corners: corners, Area: AreaOf(corners))).ToArray();
        var least = all.Length == 0 ? 0 : all.Max(one => one.Area) * LeastArea;
        var numbers = new Dictionary<Vector3, int>();
        Triangles = [.. all.Where(one => one.Area > least).SelectMany(one => one.Corners).Select(NumberOf)];
        Corners = [.. numbers.Keys];

        float AreaOf(int[] corners)
        {
            var first = places[corners[0]].Position;
            return Vector3.Cross(places[corners[1]].Position - first, places[corners[2]].Position - first).Length();
        }

        int NumberOf(int corner)
        {
            var place = places[corner].Position;
            if (!numbers.TryGetValue(place, out var number))
                numbers[place] = number = numbers.Count;
            return number;
        }
    }

    public Vector3[] Corners { get; }

    /// <summary>Three corners each.</summary>
    public int[] Triangles { get; }

    public static HidingShape Of(Mesh mesh) => known.GetValue(mesh, static one => new HidingShape(one));
}
