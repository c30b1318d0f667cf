using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Finds out which things cover others that were drawn before them. Add them in the order in which they are drawn.
/// </summary>
internal sealed class CoverSketch() : TriangleSketch(SketchWidth, SketchHeight)
{
    private const int SketchWidth = 64, SketchHeight = 36;

    /// <summary>The number of pixels.</summary>
    public const int Size = SketchWidth * SketchHeight;

    // 1 / distance, which thing it is, and how many are drawn there one over another.
    private readonly float[] nearness = new float[Size];
    private readonly int[] seen = new int[Size];
    private readonly int[] layers = new int[Size];

    private int count;

    public override void Begin(in Matrix4x4 toPicture)
    {
        base.Begin(toPicture);
        Array.Clear(nearness);
        Array.Clear(layers);
        count = 0;
    }

    public override void Add(Mesh mesh, in Matrix4x4 place)
    {
        base.Add(mesh, place);
        count++;
    }

    /// <summary>
    /// For each thing, the pixels on which it is seen, and how many need not be drawn if its depths are there before all else.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Count(Span<(int Seen, int Spared)> things)
    {
        things[..count].Clear();
        for (var i = 0; i < Size; i++)
        {
            if (layers[i] == 0)
                continue;
            ref var thing = ref things[seen[i]];
            thing.Seen++;
            thing.Spared += layers[i] - 1;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected override void FillRow(int first, int count, float near, float step)
    {
        for (var i = first; i < first + count; i++, near += step)
        {
            if (near <= nearness[i])
                continue;
            (nearness[i], seen[i]) = (near, this.count);
            layers[i]++;
        }
    }
}
