namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The properties that instances must share to be drawn together.</summary>
/// <param name="Part">That of the <see cref="GpuMesh"/>: after the mesh's own come the coarse ones.</param>
/// <param name="Lamps">The set of moving lamps that reach them.</param>
internal readonly record struct BatchKey(Mesh Mesh, int Part, Material Material, bool IsBaked, ReflectionProbe? Probe, uint Lamps, float Flutter);

internal sealed class Batch
{
    public BatchKey Key;
    public int First;
    public int Count;
    public int Filled;

    /// <summary>The last round in which it was drawn.</summary>
    public int Round;
}
