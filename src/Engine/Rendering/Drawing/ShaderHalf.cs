using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What a shader program does with corners, or with pixels.</summary>
internal sealed class ShaderHalf
{
    private readonly GL gl;
    private readonly Dictionary<string, int> places = [];

    public ShaderHalf(GL gl, ShaderType type, string text, string file)
    {
        this.gl = gl;
        Handle = gl.CreateProgram();
        gl.ProgramParameter(Handle, ProgramParameterPName.Separable, 1);
        ShaderProgram.Link(gl, Handle, file, (type, text, file));
        foreach (var (name, unit) in Units.ByName)
            gl.ProgramUniform1(Handle, PlaceOf(name), unit);
    }

    public uint Handle { get; }

    /// <summary>The number of programs that it is a part of.</summary>
    public int Programs { get; set; }

    /// <summary>-1, which the device ignores, when it has no such value.</summary>
    public int PlaceOf(string name)
    {
        if (!places.TryGetValue(name, out var place))
            places[name] = place = gl.GetUniformLocation(Handle, name);
        return place;
    }
}
