namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What the device has to be told before it draws a shape.</summary>
/// <param name="Lamps">The set of moving lamps that reach it.</param>
/// <param name="IsFine">See <see cref="GpuMesh.FinenessOf"/>.</param>
/// <param name="Sinks">Whether it reaches into the sea of clouds.</param>
/// <param name="IsSunless">Whether no sun falls on what the eye sees of it.</param>
internal readonly record struct Dress(Material Material, bool IsBaked, ReflectionProbe? Probe, uint Lamps, float Flutter, bool IsFine, bool Sinks, bool IsSunless, Cut Cut);

/// <summary>The properties that instances must share to be drawn together.</summary>
/// <param name="Part">That of the <see cref="GpuMesh"/>: after the mesh's own come the coarse ones.</param>
internal readonly record struct BatchKey(Mesh Mesh, int Part, Material Material, bool IsBaked, ReflectionProbe? Probe, uint Lamps, float Flutter, bool Sinks, bool IsSunless, Cut Cut);

/// <summary>Copies of one shape.</summary>
internal sealed class Batch
{
    public BatchKey Key;
    public BatchGroup Group = null!;

    /// <summary>The next one in its row.</summary>
    public Batch? Next;

    public int First;

    /// <summary>0 if nobody sees any of them.</summary>
    public int Count;

    /// <summary>Its triangles that may be seen, in the <see cref="ChosenTriangles"/>; none for all of them.</summary>
    public (int First, int Count) Chosen;

    /// <summary>The last round in which it was drawn.</summary>
    public int Round;

    /// <summary>How many batches are drawn before it.</summary>
    public int Order;
}

/// <summary>
/// Shapes in the same dress. Telling the device about it takes longer than drawing one of them, so those that are about
/// equally far away are drawn in a row.
/// </summary>
internal sealed class BatchGroup
{
    public Dress Dress;

    /// <summary>The end of the last row.</summary>
    public Batch? Last;

    /// <summary>How far away something may be to join that row, squared.</summary>
    public float Reach;

    /// <summary>The last round in which it was drawn.</summary>
    public int Round;
}
