using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What each drawn copy of a mesh brings along: its place, and its light.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Instance
{
    public Vector4 RowX, RowY, RowZ;
    public Vector4 LightX, LightY, LightZ;

    public readonly Matrix4x4 Place => new(RowX.X, RowY.X, RowZ.X, 0, RowX.Y, RowY.Y, RowZ.Y, 0, RowX.Z, RowY.Z, RowZ.Z, 0, RowX.W, RowY.W, RowZ.W, 1);

    public void SetPlace(in Matrix4x4 place)
    {
        RowX = new Vector4(place.M11, place.M21, place.M31, place.M41);
        RowY = new Vector4(place.M12, place.M22, place.M32, place.M42);
        RowZ = new Vector4(place.M13, place.M23, place.M33, place.M43);
    }
}
