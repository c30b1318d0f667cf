using System.Reflection;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A shader program, built from files in the Shaders folder.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private readonly GL gl;
    private readonly uint handle;
    private readonly Dictionary<string, int> places = [];

    /// <param name="switches">Names that the files ask for with #ifdef, separated by spaces.</param>
    public ShaderProgram(GL gl, string vertexFile, string fragmentFile, string switches = "")
    {
        this.gl = gl;
        var head = "#version 330 core\n"
            + string.Concat(switches.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(one => $"#define {one}\n"))
            + Read("common.glsl") + Read("fog.glsl");
        handle = gl.CreateProgram();
        var vertex = Compile(ShaderType.VertexShader, head + Read(vertexFile), vertexFile);
        var fragment = Compile(ShaderType.FragmentShader, head + Read("clouds.glsl") + Read(fragmentFile), fragmentFile);
        gl.AttachShader(handle, vertex);
        gl.AttachShader(handle, fragment);
        gl.LinkProgram(handle);
        if (gl.GetProgram(handle, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{vertexFile} and {fragmentFile} ({switches}): {gl.GetProgramInfoLog(handle)}");
        foreach (var part in (ReadOnlySpan<uint>)[vertex, fragment])
        {
            // Detached parts can be released by the device.
            gl.DetachShader(handle, part);
            gl.DeleteShader(part);
        }
        gl.UseProgram(handle);
        // Each sampler reads its own texture unit for good.
        foreach (var (name, unit) in Units.ByName)
        {
            if (PlaceOf(name) is >= 0 and var place)
                gl.Uniform1(place, unit);
        }
    }

    /// <summary>The last round of drawing that it was told about.</summary>
    public int Round { get; set; }

    public void Use() => gl.UseProgram(handle);

    public void Set(string name, int value) => gl.Uniform1(PlaceOf(name), value);

    public void Set(string name, float value) => gl.Uniform1(PlaceOf(name), value);

    public void Set(string name, Vector2 value) => gl.Uniform2(PlaceOf(name), value.X, value.Y);

    public void Set(string name, Vector3 value) => gl.Uniform3(PlaceOf(name), value.X, value.Y, value.Z);

    public void Set(string name, Vector4 value) => gl.Uniform4(PlaceOf(name), value.X, value.Y, value.Z, value.W);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            gl.Uniform4(PlaceOf(name), (uint)values.Length, (float*)first);
    }

    // Our matrices are row vectors' and row-major, which OpenGL reads correctly without a transposition.
    public void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* first = &value)
            gl.UniformMatrix4(PlaceOf(name), 1, false, (float*)first);
    }

    public void Dispose() => gl.DeleteProgram(handle);

    private int PlaceOf(string name)
    {
        if (!places.TryGetValue(name, out var place))
            places[name] = place = gl.GetUniformLocation(handle, name);
        return place;
    }

    private uint Compile(ShaderType type, string text, string file)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{file}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    private static string Read(string file)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(file)
            ?? throw new FileNotFoundException($"There is no shader {file}");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}

/// <summary>Which texture unit each sampler of the shaders reads.</summary>
internal static class Units
{
    public const int Surface = 0;
    public const int Bumps = 1;
    public const int EmissionMap = 2;
    public const int LightMap = 3;
    public const int LightWay = 4;
    public const int Surroundings = 5;
    public const int Source = 6;
    public const int Glow = 7;
    public const int Shadows = 8;
    public const int SunShadows = 9;
    public const int Billows = 10;

    public static readonly (string Name, int Unit)[] ByName =
    [
        ("surface", Surface), ("bumps", Bumps), ("emissionMap", EmissionMap), ("lightMap", LightMap), ("lightWay", LightWay),
        ("surroundings", Surroundings), ("source", Source), ("glow", Glow), ("shadows", Shadows),
        ("sunShadows", SunShadows), ("billows", Billows),
    ];
}
