/*
 * Gathers named values in an array of sixteen vectors and gives them to shaders through a buffer
 * texture. Setting a value only changes the array; the device gets it with the next Send. That
 * writes changed values to the next buffer of a ring and binds the texture that belongs to it.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// What is the same for all pixels of a picture, in a texture for software drawing: see <see cref="ValuePlaces"/>.
/// </summary>
internal sealed unsafe class SharedValues : IShaderValues, IDisposable
{
    /// <summary>
    /// The number is the vector and the letters are its parts: "sunRing" has x and y of vector 7,
    /// "sunOnWalls" its z and w. Numbers have to stay below 16, the length of the array.
    /// </summary>
    public static readonly ValuePlaces Places = new("sharedValues", "", new()
    {
        ["fog"] = (0, "xyzw"),
        ["sunWay"] = (1, "xyz"), ["exposure"] = (1, "w"),
        ["sunLight"] = (2, "xyz"), ["hazeHere"] = (2, "w"),
        ["sunHaze"] = (3, "xyz"), ["hazeThins"] = (3, "w"),
        ["cloudPlace"] = (4, "xyzw"),
        ["cloudLight"] = (5, "xyz"), ["inClouds"] = (5, "w"),
        ["cloudShade"] = (6, "xyz"),
        ["sunRing"] = (7, "xy"), ["sunOnWalls"] = (7, "zw"),
        ["cloudOffset"] = (8, "xy"),
        ["toSun"] = (9, "xyzw"),
        ["sunSlope"] = (12, "xyzw"),
        ["sunViews"] = (13, "xyzw"),
    });

    /// <summary>The last pictures may not be finished yet. Before their values are written over, the device would wait for them.</summary>
    private const int Kept = 32;

    private readonly GL gl;
    /// <summary>
    /// Set writes to the first, and the second remembers what was sent last. Both begin as zeros,
    /// like the buffers, so an unchanged start needs no upload.
    /// </summary>
    private readonly Vector4[] values = new Vector4[16], sent = new Vector4[16];
    private readonly (uint Buffer, uint Texture)[] copies = new (uint, uint)[Kept];
    private int last;

    public SharedValues(GL gl)
    {
        this.gl = gl;
        for (var i = 0; i < Kept; i++)
        {
            copies[i] = (gl.GenBuffer(), gl.GenTexture());
            gl.BindTexture(TextureTarget.TextureBuffer, copies[i].Texture);
            gl.BindBuffer(BufferTargetARB.TextureBuffer, copies[i].Buffer);
            gl.BufferData(BufferTargetARB.TextureBuffer, (ReadOnlySpan<Vector4>)values, BufferUsageARB.StreamDraw);
            gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, copies[i].Buffer);
        }
    }

    /// <summary>
    /// Whole numbers have no effect here, and neither do matrices.
    /// </summary>
    public void Set(string name, int value)
    {
    }

    public void Set(string name, float value) => Set(name, [value]);

    public void Set(string name, Vector2 value) => Set(name, [value.X, value.Y]);

    public void Set(string name, Vector3 value) => Set(name, [value.X, value.Y, value.Z]);

    public void Set(string name, Vector4 value) => Set(name, [value.X, value.Y, value.Z, value.W]);

    /// <summary>
    /// The parameter hides the field of the same name; the private overload at the end writes to
    /// the field.
    /// </summary>
    public void Set(string name, ReadOnlySpan<Vector4> values) => Set(name, MemoryMarshal.Cast<Vector4, float>(values));

    public void Set(string name, in Matrix4x4 value)
    {
    }

    /// <summary>Hands them to the device, for all that is drawn from now on.</summary>
    public void Send()
    {
        if (!values.AsSpan().SequenceEqual(sent))
        {
            values.CopyTo(sent, 0);
            // After 31 comes 0, so a buffer is written over only when 32 changes have been sent
            // since its last turn.
            last = (last + 1) % Kept;
            gl.BindBuffer(BufferTargetARB.TextureBuffer, copies[last].Buffer);
            gl.BufferData(BufferTargetARB.TextureBuffer, (ReadOnlySpan<Vector4>)values, BufferUsageARB.StreamDraw);
        }
        // Bound even if nothing has changed, as another texture may have taken the unit since.
        // This unit stays the active one afterwards.
        gl.ActiveTexture(TextureUnit.Texture0 + Units.SharedValues);
        gl.BindTexture(TextureTarget.TextureBuffer, copies[last].Texture);
    }

    public void Dispose()
    {
        foreach (var (buffer, texture) in copies)
        {
            gl.DeleteTexture(texture);
            gl.DeleteBuffer(buffer);
        }
    }

    private void Set(string name, ReadOnlySpan<float> numbers) => Places.Put(name, numbers, values);
}
