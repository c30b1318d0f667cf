using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// A corner of <see cref="Blades"/>. A meadow has a million of them, and fetching them from memory would take software drawing a third
/// of its time for grass: so they take a third of the space of others.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct BladeCorner(in MeshCorner whole)
{
    private readonly Vector3 position = whole.Position;
    private readonly uint up = Pack(whole.Normal);
    private readonly uint across = Pack(whole.Tangent.AsVector3());
    private readonly Half number = (Half)whole.Uv.X, height = (Half)whole.Uv.Y;

    public static unsafe readonly CornerFormat Format = new(sizeof(BladeCorner), static gl =>
    {
        var size = (uint)sizeof(BladeCorner);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Int2101010Rev, true, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.Int2101010Rev, true, size, (void*)16);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.HalfFloat, false, size, (void*)20);
        for (var i = 0u; i < 4; i++)
            gl.EnableVertexAttribArray(i);
    });

    /// <summary>Ten bits for each part of a direction.</summary>
    private static uint Pack(Vector3 way)
    {
        return Part(way.X) | Part(way.Y) << 10 | Part(way.Z) << 20;

        static uint Part(float along) => (uint)(int)MathF.Round(along * 511) & 1023;
    }
}
