using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A corner of a mesh as the device has it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct MeshCorner
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Tangent;
    public Vector2 Uv;
    public Vector2 LightUv;
    public Vector3 Outwards;

    public static unsafe readonly CornerFormat Format = new(sizeof(MeshCorner), static gl => gl.DescribeCorners(3, 3, 4, 2, 2, 3));
}
