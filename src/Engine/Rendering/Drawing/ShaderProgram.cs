using System.Reflection;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A shader program, built from files in the Shaders folder.</summary>
internal unsafe class ShaderProgram : IShaderValues, IDisposable
{
    private readonly Dictionary<string, int> places = [];

    /// <param name="switches">Names that the files ask for with #ifdef, separated by spaces.</param>
    /// <param name="isShared">Whether its pixels read the <see cref="SharedValues"/>.</param>
    public ShaderProgram(GL gl, string vertexFile, string fragmentFile, string switches = "", bool isShared = false)
        : this(gl, gl.CreateProgram())
    {
        Link(gl, Handle, $"{vertexFile} and {fragmentFile} ({switches})",
            (ShaderType.VertexShader, TextOf(ShaderType.VertexShader, vertexFile, switches), vertexFile),
            (ShaderType.FragmentShader, TextOf(ShaderType.FragmentShader, fragmentFile, switches, isShared ? [SharedValues.Places] : []), fragmentFile));
        gl.UseProgram(Handle);
        // Each sampler reads its own texture unit for good.
        foreach (var (name, unit) in Units.ByName)
        {
            if (PlaceOf(name) is >= 0 and var place)
                gl.Uniform1(place, unit);
        }
    }

    protected ShaderProgram(GL gl, uint handle) => (Gl, Handle) = (gl, handle);

    protected GL Gl { get; }

    public uint Handle { get; }

    /// <summary>The last round of drawing that it was told about.</summary>
    public int Round { get; set; }

    public virtual void Use() => Gl.UseProgram(Handle);

    /// <summary>What is drawn next wears other values. Those of the last dress are not kept.</summary>
    public virtual void ChangeDress()
    {
    }

    public virtual void Set(string name, int value) => Gl.Uniform1(PlaceOf(name), value);

    public virtual void Set(string name, float value) => Gl.Uniform1(PlaceOf(name), value);

    public virtual void Set(string name, Vector2 value) => Gl.Uniform2(PlaceOf(name), value.X, value.Y);

    public virtual void Set(string name, Vector3 value) => Gl.Uniform3(PlaceOf(name), value.X, value.Y, value.Z);

    public virtual void Set(string name, Vector4 value) => Gl.Uniform4(PlaceOf(name), value.X, value.Y, value.Z, value.W);

    public virtual void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Gl.Uniform4(PlaceOf(name), (uint)values.Length, (float*)first);
    }

    // Our matrices are row vectors' and row-major, which OpenGL reads correctly without a transposition.
    public virtual void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* first = &value)
            Gl.UniformMatrix4(PlaceOf(name), 1, false, (float*)first);
    }

    public virtual void Dispose() => Gl.DeleteProgram(Handle);

    /// <summary>-1, which the device ignores, when it has no such value.</summary>
    public int PlaceOf(string name)
    {
        if (!places.TryGetValue(name, out var place))
            places[name] = place = Gl.GetUniformLocation(Handle, name);
        return place;
    }

    /// <summary>All of a file's text for the device.</summary>
    /// <param name="fetched">Values that it reads from textures.</param>
    protected static string TextOf(ShaderType type, string file, string switches, params ReadOnlySpan<ValuePlaces> fetched)
    {
        var text = Read("common.glsl") + Read("fog.glsl") + Read("sun.glsl") + (type == ShaderType.FragmentShader ? Read("screen.glsl") + Read("clouds.glsl") : "") + Read(file);
        foreach (var places in fetched)
            text = places.Fetched(text);
        return "#version 330 core\n" + string.Concat(switches.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(one => $"#define {one}\n")) + text;
    }

    /// <summary>Puts a program together from texts.</summary>
    protected static void Link(GL gl, uint program, string name, params ReadOnlySpan<(ShaderType Type, string Text, string File)> parts)
    {
        Span<uint> shaders = stackalloc uint[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            gl.AttachShader(program, shaders[i] = Compile(gl, parts[i].Type, parts[i].Text, parts[i].File));
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{name}: {gl.GetProgramInfoLog(program)}");
        foreach (var shader in shaders)
        {
            // Detached parts can be released by the device.
            gl.DetachShader(program, shader);
            gl.DeleteShader(shader);
        }
    }

    private static uint Compile(GL gl, ShaderType type, string text, string file)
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
    public const int SharedValues = 11;
    public const int DressValues = 12;

    public static readonly (string Name, int Unit)[] ByName =
    [
        ("surface", Surface), ("bumps", Bumps), ("emissionMap", EmissionMap), ("lightMap", LightMap), ("lightWay", LightWay),
        ("surroundings", Surroundings), ("source", Source), ("glow", Glow), ("shadows", Shadows),
        ("sunShadows", SunShadows), ("billows", Billows), ("sharedValues", SharedValues), ("dressValues", DressValues),
    ];
}
