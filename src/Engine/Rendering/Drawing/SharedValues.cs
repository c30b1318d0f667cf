using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// What is the same for all pixels of a picture, for software drawing. To it, one number of a uniform is as much work as four numbers
/// of a texture, for each pixel anew, and an open sky has dozens of them. So there the shaders read them from a texture.
/// </summary>
internal sealed unsafe class SharedValues : IShaderValues, IDisposable
{
    /// <summary>The last pictures may not be finished yet. Before their values are written over, the device would wait for them.</summary>
    private const int Kept = 32;

    /// <summary>Where each value is: in which of the texture's pixels, and in what part of it.</summary>
    private static readonly Dictionary<string, (int Pixel, string Part)> places = new()
    {
        ["fog"] = (0, "xyzw"),
        ["sunWay"] = (1, "xyz"), ["exposure"] = (1, "w"),
        ["sunLight"] = (2, "xyz"), ["inClouds"] = (2, "w"),
        ["sunHaze"] = (3, "xyz"), ["hazeThins"] = (3, "w"),
        ["cloudPlace"] = (4, "xyzw"),
        ["cloudLight"] = (5, "xyz"),
        ["cloudShade"] = (6, "xyz"),
        ["sunRing"] = (7, "xy"), ["sunOnWalls"] = (7, "zw"),
        ["cloudOffset"] = (8, "xy"),
        ["toSun"] = (9, "xyzw"),
        ["sunAxes"] = (12, "xyzw"),
        ["sunViews"] = (15, "xyzw"),
    };

    private static readonly Regex declarations = new($@"uniform \w+ ({string.Join('|', places.Keys)})(\[\d+\])?;");
    private static readonly Regex uses = new($@"\b({string.Join('|', places.Keys)})\b(?:\[([^\]]+)\])?");

    private readonly GL gl;
    private readonly Vector4[] values = new Vector4[19], sent = new Vector4[19];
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

    /// <summary>Changes a shader's text for pixels: where it names one of these values, it reads the texture.</summary>
    public static string Fetched(string text) =>
        "uniform samplerBuffer sharedValues;\n" + uses.Replace(declarations.Replace(text, ""), static use =>
        {
            var (pixel, part) = places[use.Groups[1].Value];
            return $"texelFetch(sharedValues, {pixel}{(use.Groups[2].Success ? $" + {use.Groups[2].Value}" : "")}).{part}";
        });

    public void Set(string name, int value)
    {
    }

    public void Set(string name, float value) => Set(name, [value]);

    public void Set(string name, Vector2 value) => Set(name, [value.X, value.Y]);

    public void Set(string name, Vector3 value) => Set(name, [value.X, value.Y, value.Z]);

    public void Set(string name, Vector4 value) => Set(name, [value.X, value.Y, value.Z, value.W]);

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
            last = (last + 1) % Kept;
            gl.BindBuffer(BufferTargetARB.TextureBuffer, copies[last].Buffer);
            gl.BufferData(BufferTargetARB.TextureBuffer, (ReadOnlySpan<Vector4>)values, BufferUsageARB.StreamDraw);
        }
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

    private void Set(string name, ReadOnlySpan<float> numbers)
    {
        if (places.TryGetValue(name, out var place))
            numbers.CopyTo(MemoryMarshal.Cast<Vector4, float>(values.AsSpan(place.Pixel))["xyzw".IndexOf(place.Part[0])..]);
    }
}
